-- A draft's cast is its maker's secret, also where the level was published before: only who acted there then is known to others.
alter table level_cast add column was_shown integer not null default false;
update level_cast set was_shown = true where level in (select level from videos where level is not null);
