-- Records that are read and written whole are kept as JSON in "data"; what is searched by is derived from it.

create table secrets (name text primary key, value blob not null) without rowid;

create table ids (next integer not null);
insert into ids values (1000000);

create table accounts (
    id integer primary key,
    data text not null,
    email text collate nocase as (data ->> '$.Email'),
    phone text as (data ->> '$.PhoneNumber'),
    apple_id text as (data ->> '$.AppleId'),
    google_id text as (data ->> '$.GoogleId'));
create unique index account_emails on accounts (email) where email is not null;
create unique index account_phones on accounts (phone) where phone is not null;
create unique index account_apple_ids on accounts (apple_id) where apple_id is not null;
create unique index account_google_ids on accounts (google_id) where google_id is not null;

create table refresh_tokens (
    hash blob primary key,
    account integer not null references accounts on delete cascade,
    former blob) without rowid;
create index refresh_tokens_of_accounts on refresh_tokens (account);

create table people (
    id integer primary key,
    data text not null,
    nickname text collate nocase as (data ->> '$.Nickname'),
    invitation_code text collate nocase as (data ->> '$.InvitationCode'));
create unique index people_nicknames on people (nickname);
create unique index people_invitation_codes on people (invitation_code);
