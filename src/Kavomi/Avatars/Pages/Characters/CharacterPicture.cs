using Modules.CharacterManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.AvatarPage;

/// <summary>The large picture of a character. It is loaded again only when it has become another one, or did not come.</summary>
public sealed class CharacterPicture : Component
{
    [Expected] private RawImage _image = null!;

    [Inject] private CharacterManager _characterManager = null!;

    private readonly DelayedRetry _retry;
    private CharacterInfo _character = null!;
    private (long Id, string? Version) _shown;

    public CharacterPicture() => _retry = new DelayedRetry(this, Load, DelayedRetry.ATTEMPTS_FOR_PICTURE);

    public void Show(CharacterInfo character)
    {
        var wanted = (character.Id, character.Files?.Find(file => file.Resolution == Resolution._512x512)?.Version);
        if (wanted == _shown && _image.Texture is not null) return;

        (_character, _shown) = (character, wanted);
        _retry.Reset();
        Replace(null);
        Load();
    }

    protected override void OnDestroyed()
    {
        _retry.Cancel();
        _image.Texture?.Destroy();
    }

    private async void Load()
    {
        var wanted = _shown;
        var texture = await _characterManager.GetCharacterThumbnail(_character, Resolution._512x512);
        if (this == null || wanted != _shown) texture?.Destroy();
        else if (texture is null) _retry.Schedule();
        else Replace(texture);
    }

    private void Replace(Texture? texture)
    {
        _image.Texture?.Destroy();
        _image.Texture = texture;
    }
}
