namespace UIManaging.Pages.Feed.Core;

/// <summary>Begins a remix at once, for a user who has come to choose a video for it.</summary>
public sealed class UseForRemixButton : BaseRemixButton
{
    protected override void OnUIInteracted()
    {
        if (ContextData?.Video is not { } video) return;

        AnnounceStart("click_use_this_template");
        RemixSetup.Setup(video, AllowTap);
    }
}
