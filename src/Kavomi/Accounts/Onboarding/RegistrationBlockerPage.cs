using Common;
using Engine.Device;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>Takes the place of signing up while no new accounts are made, and shows where to hear more.</summary>
public sealed class RegistrationBlockerPage : Component
{
    [Expected] private Button _tikTokButton = null!;
    [Expected] private Button _instagramButton = null!;
    [Expected] private Button _discordButton = null!;
    [Expected] private Button _websiteButton = null!;

    /// <summary>Who has an account can still log in.</summary>
    public void Close() => SceneObject.SetActive(false);

    protected override void OnCreated()
    {
        _tikTokButton.OnClick += () => Browser.Current.Open(OutsideLinks.Current.TikTok);
        _instagramButton.OnClick += () => Browser.Current.Open(OutsideLinks.Current.Instagram);
        _discordButton.OnClick += () => Browser.Current.Open(OutsideLinks.Current.Discord);
        _websiteButton.OnClick += () => Browser.Current.Open(OutsideLinks.Current.WebPage);
    }
}
