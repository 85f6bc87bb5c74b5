-- The SHA-256 of what came, by which known files are told. Since then "source" is the same file without its notes.
alter table uploads add column original text;
