-- By which key a draft was saved last: what is saved with it again is the same draft.
alter table levels add column draft_key text;
update levels set data = json_set(data, '$.ModifiedTime', strftime('%Y-%m-%dT%H:%M:%SZ', created_at / 1000, 'unixepoch'));
