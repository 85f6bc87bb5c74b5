using Extensions;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Whoever was tapped in a list of characters. The owner may have locked or deleted the character since it was listed.</summary>
internal static class ListedCharacter
{
    private const int FORBIDDEN = 403;

    public static Chosen<CharacterFullInfo> Choose(this CharacterManager characters, IEntity listed, BaseEditorPageModel page) =>
        new(listed.Id, async token =>
        {
            var answer = await characters.FetchCharacterAsync(listed.Id, token);
            var isRefused = answer.IsGone || answer.HttpStatusCode == FORBIDDEN;
            var isOwn = characters.UserCharacters?.Any(own => own.Id == listed.Id) == true;
            if (isRefused && !isOwn && listed is CharacterInfo character) page.OnCharacterRefused(character);
            return answer.Model;
        });
}
