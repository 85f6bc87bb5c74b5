-- A like that was taken back used to take its points with it, and with them a level that was reached or paid for.
with taken_back as (
    select v.owner as person, count(*) as likes from rewarded_likes r join videos v on v.id = r.video
    where r.person <> v.owner and not exists (select 1 from likes l where l.video = r.video and l.person = r.person)
    group by v.owner)
update progress set data = json_set(data,
    '$.Xp', coalesce(data ->> '$.Xp', 0) + 2 * likes,
    '$.CreatorScore', coalesce(data ->> '$.CreatorScore', 0) + likes,
    '$.LikesThisSeason', coalesce(data ->> '$.LikesThisSeason', 0) + likes)
    from taken_back where person = progress.id;

-- A clock that was ahead for a while used to cost the premium pass.
update progress set data = json_set(data, '$.IsPremium', json('true')) where exists (
    select 1 from bookings where person = progress.id and reason = 'premium pass ' || (data ->> '$.SeasonNumber'));

-- What a level of the season opened, the Raindrop T-shirt, used to be lost with the next season.
insert or ignore into purchases (person, type, asset, at)
    select owner, 0, worn.value, unixepoch() * 1000 from (select owner, data from characters union all select owner, data from outfits),
        json_each(data, '$.WardrobeIds') worn
    where owner is not null and worn.value in (11130, 11230);
