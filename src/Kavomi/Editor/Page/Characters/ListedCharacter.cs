using Extensions;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>
/// Whoever was tapped in a list of characters. The user's own ones are known; the owner of another may have locked or deleted it since it
/// was listed.
/// </summary>
internal static class ListedCharacter
{
    private const int FORBIDDEN = 403;

    public static Chosen<CharacterFullInfo> Choose(this CharacterManager characters, IEntity listed, BaseEditorPageModel page) =>
        new(listed.Id, async token =>
        {
            var isOwn = characters.UserCharacters?.Any(own => own.Id == listed.Id) == true;
            if (isOwn) return await characters.GetCharacterAsync(listed.Id, token);

            var answer = await characters.FetchCharacterAsync(listed.Id, token);
            var isRefused = answer.IsGone || answer.HttpStatusCode == FORBIDDEN;
            if (isRefused && listed is CharacterInfo character) page.OnCharacterRefused(character);
            return answer.Model;
        });
}
