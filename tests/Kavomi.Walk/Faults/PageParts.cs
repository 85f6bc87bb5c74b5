using TipsManagment;
using UIManaging.Animated;
using UIManaging.Pages.Feed.Core;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace Kavomi.Walk;

/// <summary>The places on the screen that have a text or a picture. What they show may differ.</summary>
internal static class PageParts
{
    public static string[] Find()
    {
        var texts = Target.All<Label>().Where(label => label.ShownText.Length > 0 && label.GetComponentInParent<SnackBar>() is null)
            .Select(label => label.SceneObject);
        var pictures = Target.All<RawImage>().Where(image => image.Texture is not null).Select(image => image.SceneObject);
        var screen = new Rect(0, 0, Screen.WIDTH, Screen.HEIGHT);
        return [.. texts.Concat(pictures).Where(part => Reach.IsShown(part) && screen.Contains(Reach.MiddleOf(part)) && !IsSeenOnce(part))
            .Select(Kind.OfPart).Distinct()];
    }

    /// <summary>
    /// A badge marks what is new, a tip says how to do it, an animation celebrates it, and an overlay waits for it. All go when that was
    /// seen, as a still does when its film has come.
    /// </summary>
    private static bool IsSeenOnce(SceneObject part) =>
        part.Transform.Parent?.Name == "Badge" || part.GetComponentInParent<BaseTip>() is not null
        || part.GetComponentInParent<SimulatedPageLoadingPopup>() is not null
        || part.GetComponent<LottieAnimationPlayer>() is not null || IsStill(part);

    /// <summary>It stands beside its film, or behind all those of the feed.</summary>
    private static bool IsStill(SceneObject part) => part.Transform.Parent is { } parent
        && (parent.SceneObject.GetComponent<FeedPage>() is not null
            || parent.SceneObject.GetComponentInChildren<MediaPlayer>() is { } film && film.SceneObject != part && film.Transform.Parent == parent);
}
