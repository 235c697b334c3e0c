import { boot } from '../boot-globals';
import { SourceType, trebbo } from './trebbo';

boot.SourceType = SourceType;
boot.trebbo = (input) => trebbo(input, boot.requirejs);
