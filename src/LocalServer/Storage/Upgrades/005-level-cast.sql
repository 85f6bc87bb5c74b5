-- Who acts in a level, and in which outfit; 0 where an actor wears none.
create table level_cast (
    level integer not null,
    character integer not null,
    outfit integer not null,
    primary key (level, character, outfit)) without rowid;
create index levels_with_characters on level_cast (character);
create index levels_with_outfits on level_cast (outfit) where outfit > 0;
insert into level_cast
    select distinct l.id, a.value ->> '$.CharacterId', max(0, coalesce(a.value ->> '$.OutfitId', 0))
    from levels l, json_each(l.data, '$.Event') e, json_each(e.value, '$.CharacterController') a;
