alter table templates add column level integer as (data ->> '$.LevelId');
alter table templates add column video integer as (data ->> '$.OriginalVideoId');
create index templates_of_levels on templates (level);

-- Whose scenes somebody was given through a template. What they began stays theirs when the template is gone.
create table begun_levels (
    person integer not null,
    level integer not null,
    primary key (person, level)) without rowid;

-- Templates used to outlive the videos that they were made from. Those of deleted accounts belong to everybody.
delete from templates where owner <> 1 and video in (select id from videos where is_deleted);

-- The scenes of deleted videos used to be lost to their makers.
update levels set is_draft = true where not is_deleted
    and exists (select 1 from videos where level = levels.id and owner = levels.owner and is_deleted and not is_message)
    and not exists (select 1 from videos v where level = levels.id and not is_deleted
        and (not is_message or exists (select 1 from messages where video = v.id and not is_deleted)));

-- What somebody has shown beside their name acts in videos that others have begun.
alter table characters add column was_main integer not null default false;
create trigger remember_main_character after update of data on people
when old.data ->> '$.MainCharacterId' is not new.data ->> '$.MainCharacterId' begin
    update characters set was_main = true where id = old.data ->> '$.MainCharacterId';
end;
