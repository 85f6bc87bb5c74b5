-- Nobody asks any more who was shown beside a name before: whose characters were given for a video is in given_characters.
drop trigger remember_main_character;
alter table characters drop column was_main;
