using Modules.CharacterManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.AvatarPage;

/// <summary>The large picture of a character. It is loaded again only when it has become another one.</summary>
public sealed class CharacterPicture : Component
{
    [Expected] private RawImage _image = null!;

    [Inject] private CharacterManager _characterManager = null!;

    private (long Id, string? Version) _shown;

    public async void Show(CharacterInfo character)
    {
        var wanted = (character.Id, character.Files?.Find(file => file.Resolution == Resolution._512x512)?.Version);
        if (wanted == _shown && _image.Texture is not null) return;

        _shown = wanted;
        Replace(null);
        var texture = await _characterManager.GetCharacterThumbnail(character, Resolution._512x512);
        if (this == null || wanted != _shown) texture?.Destroy();
        else Replace(texture);
    }

    protected override void OnDestroyed() => _image.Texture?.Destroy();

    private void Replace(Texture? texture)
    {
        _image.Texture?.Destroy();
        _image.Texture = texture;
    }
}
