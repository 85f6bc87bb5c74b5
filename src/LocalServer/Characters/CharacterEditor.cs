/*
 * Creates, edits, renames and deletes characters, and keeps the person's main characters in step.
 * Changes to an existing one begin with GetOwn, so only its owner gets through. A person has at
 * most one main character for each universe, in MainCharacters, and one overall in
 * MainCharacterId; saving fills these when they are empty, and deleting finds a successor.
 */
using LocalServer.Economy;
using LocalServer.Files;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Makes and changes the caller's own characters.</summary>
public class CharacterEditor(CharacterStore characters, PeopleStore people, StartPack pack, RecordFiles files, Shop shop,
    Moderation moderation, Session session, Caller caller)
{
    private static readonly AssetKind KIND = AssetKind.Named("Character");

    public long Save(CharacterSaveModel model)
    {
        // An id of 0 or less asks for a new character.
        var character = model.Id > 0 ? GetOwn(model.Id) : new SavedCharacter { Id = session.NewId(), OwnerId = caller.Id };
        // The name is checked before the clothes are bought, so a refused name buys nothing.
        CheckName(model.Name);
        shop.BuyClothes(model.WardrobeIds ?? []);
        character.Name = model.Name ?? character.Name;
        character.GenderId = model.GenderId > 0 ? model.GenderId : character.GenderId;
        if (!pack.Metadata.Genders.Exists(gender => gender.Id == character.GenderId)) throw Refusal.NotFound("This kind of character");

        // Unlike name, gender and recipe, the style is replaced even when the model has none. The
        // same goes for the clothes: a missing list takes everything off.
        character.StyleId = model.CharacterStyleId;
        character.UniverseId = model.UniverseId > 0 ? model.UniverseId : pack.UniverseOf(character.GenderId);
        character.Recipe = model.UmaRecipe?.J ?? character.Recipe;
        character.WardrobeIds = [.. (model.WardrobeIds ?? []).Distinct()];
        character.Files = files.Save(KIND, character.Id, model.Files);
        // BakedViews compares this version, so a new one retires the views made of the earlier
        // look.
        character.Version = Guid.NewGuid();
        characters.Save(character);
        MakeMainIfFirst(character);
        return character.Id;
    }

    /// <summary>A new picture takes the place of the one in its resolution.</summary>
    public void ReplaceFiles(long id, List<FileInfo> sent)
    {
        var character = GetOwn(id);
        var saved = files.Save(KIND, id, sent);
        // Files are matched by type and resolution together; those without a new counterpart stay.
        // FilesOf supplies the world's files if the character has none of its own.
        character.Files = [.. characters.FilesOf(character)
            .Where(old => saved.TrueForAll(file => (file.FileType, file.Resolution) != (old.FileType, old.Resolution))), .. saved];
        characters.Save(character);
    }

    public void Rename(long id, string name)
    {
        var character = GetOwn(id);
        CheckName(name);
        character.Name = name;
        characters.Save(character);
    }

    public void Delete(long id)
    {
        var character = GetOwn(id);
        // Must come before the search for an heir, as OwnedBy leaves out deleted characters and
        // would otherwise offer this one again.
        characters.Delete(id);
        var person = people.Get(caller.Id);
        if (!person.MainCharacters.ContainsValue(id)) return;

        person.MainCharacters.Remove(character.UniverseId);
        if (characters.OwnedBy(caller.Id).Find(other => other.UniverseId == character.UniverseId) is { } heir)
            person.MainCharacters[heir.UniverseId] = heir.Id;
        // The overall main passes to any main that is left, or to null when none is.
        if (person.MainCharacterId == id)
            person.MainCharacterId = person.MainCharacters.Count > 0 ? person.MainCharacters.Values.First() : null;
        people.Save(person);
    }

    /// <summary>
    /// A stranger's character gets the same refusal as one that doesn't exist.
    /// </summary>
    private SavedCharacter GetOwn(long id) =>
        characters.Find(id) is { } character && character.OwnerId == caller.Id ? character : throw Refusal.NotFound("This character");

    private void CheckName(string? name)
    {
        TextLength.Require(name, TextLength.NAME);
        if (!moderation.Passes(name)) throw Refusal.Invalid("ModerationFailed", "Choose a friendlier name.");
    }

    private void MakeMainIfFirst(SavedCharacter character)
    {
        var person = people.Get(caller.Id);
        // TryAdd fails when the universe already has a main character, and then nothing needs
        // saving.
        if (!person.MainCharacters.TryAdd(character.UniverseId, character.Id)) return;

        person.MainCharacterId ??= character.Id;
        people.Save(person);
    }
}
