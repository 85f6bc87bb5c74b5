using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class CharacterExtensions
{
    /// <summary>The short form of a character; it shares the list of files.</summary>
    public static CharacterInfo ToCharacterInfo(this CharacterFullInfo character) => new()
    {
        Id = character.Id,
        Name = character.Name,
        Access = character.Access,
        GenderId = character.GenderId,
        GroupId = character.GroupId,
        Files = character.Files,
    };

    /// <summary>Puts the full form of each character in its place.</summary>
    public static Dictionary<long, CharacterFullInfo> ReplaceByFullInfo(
        this IReadOnlyDictionary<long, CharacterInfo> characters, ICollection<CharacterFullInfo> fullInfos) =>
        characters.ToDictionary(entry => entry.Key, entry => fullInfos.First(fullInfo => fullInfo.Id == entry.Value.Id));
}
