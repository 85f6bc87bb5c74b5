/*
 * Opens the creator score page when passed to the navigation.
 */
namespace Navigation.Args;

public sealed class CreatorScorePageArgs : PageArgs
{
    public override PageId TargetPage => PageId.CreatorScore;
}
