using Modules.CharacterManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.AvatarPage;

/// <summary>The large picture of a character. It is loaded again only when it has become another one, or did not come.</summary>
public sealed class CharacterPicture : Component
{
    [Expected] private RawImage _image = null!;

    [Inject] private CharacterManager _characterManager = null!;

    private readonly TextureLoader _loader;
    private (long Id, string? Version) _wanted;

    public CharacterPicture() => _loader = new TextureLoader(this, texture => _image.Texture = texture);

    public void Show(CharacterInfo character)
    {
        var wanted = (character.Id, character.Files?.Find(file => file.Resolution == Resolution._512x512)?.Version);
        if (wanted == _wanted && !_loader.IsEmpty) return;

        _wanted = wanted;
        _loader.Clear();
        _loader.Load(token => _characterManager.GetCharacterThumbnail(character, Resolution._512x512, token));
    }

    protected override void OnDestroyed() => _loader.Clear();
}
