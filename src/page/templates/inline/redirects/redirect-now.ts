declare const $DESTINATION: string;
declare const $IS_PERMANENT: boolean;

location[$IS_PERMANENT ? 'replace' : 'assign']($DESTINATION);

export {};
