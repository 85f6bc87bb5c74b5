/*
 * Keeps the signed-in user's portrait current while it is enabled. Enabling subscribes to
 * character changes and loads at once; disabling undoes both.
 */
using Extensions;
using Ravura.Models.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Common.Portraits;

/// <summary>The portrait of the signed-in user, taken anew whenever it comes into view or he changes his character.</summary>
public sealed class LocalUserPortraitView : Component
{
    [Expected] private UserPortrait _userPortrait = null!;
    [Optional] private Resolution _resolution = Resolution._128x128;

    [Inject] private LocalUserDataHolder _localUserDataHolder = null!;

    private readonly LatestAttempt _loading = new();

    protected override void OnEnabled()
    {
        _localUserDataHolder.MainCharacterChanged += Show;
        Show();
    }

    protected override void OnDisabled()
    {
        _localUserDataHolder.MainCharacterChanged -= Show;
        _loading.Cancel();
    }

    private void Show()
    {
        // Without a profile or main character, whatever is on display stays.
        if (_localUserDataHolder.UserProfile is not { MainCharacter: not null } profile) return;

        // Without canReinitialize, a portrait already initialized would return at once and keep
        // the old character. The token lets OnDisabled cancel the load.
        _ = _userPortrait.InitializeAsync(profile, _resolution, _loading.Begin(), canReinitialize: true);
        _userPortrait.ShowContent();
    }
}
