-- Brows, make-up and the T-shirt with the mushroom look the same in their cuts for Pebbles, but only those stand in a Pebble's wardrobe.
create temp table recut as
    select value as former, value + 300 as next from json_each('[7101, 7102, 7103]')
    union select value, value + 200 from json_each('[8201, 8202, 8203, 8204]')
    union select 11110, 11401;

update characters set data = json_set(data, '$.WardrobeIds', (
    select json_group_array(coalesce(next, value)) from json_each(data, '$.WardrobeIds') left join recut on former = value))
    where data ->> '$.GenderId' = 4;
update outfits set data = json_set(data, '$.WardrobeIds', (
    select json_group_array(coalesce(next, value)) from json_each(data, '$.WardrobeIds') left join recut on former = value))
    where data ->> '$.GenderIds' = '[4]';

drop table recut;
