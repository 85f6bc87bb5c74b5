-- An outfit used to be for those alone for whom each of its items is made. That was nobody where a character wore what is made for
-- others. It is for the one who wears it in a level, or else for the one of its owner's characters who has most of it on.
with wearers as (
    select o.id, c.data ->> '$.GenderId' as gender, row_number() over (
        partition by o.id
        order by
            exists (select 1 from level_cast a where a.outfit = o.id and a.character = c.id) desc,
            (select count(*) from json_each(c.data, '$.WardrobeIds') worn
                where worn.value in (select value from json_each(o.data, '$.WardrobeIds'))) desc,
            c.is_deleted, c.id) as place
    from outfits o join characters c on c.owner = o.owner
        or c.id in (select a.character from level_cast a where a.outfit = o.id)
    where json_array_length(o.data, '$.GenderIds') = 0)
update outfits set data = json_set(outfits.data, '$.GenderIds', json_array(w.gender))
    from wearers w where w.id = outfits.id and w.place = 1;
