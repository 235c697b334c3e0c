export { AppLogsExporter } from './app-logs-exporter';
