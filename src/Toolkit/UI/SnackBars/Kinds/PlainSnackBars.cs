/*
 * Pairs plain kinds of snack bar with their configurations. Each class closes the generic SnackBar
 * over one configuration type and returns the same SnackBarType as that configuration; what the
 * bars do comes from the base class. Change the type argument and Type together, so that the pair
 * stays in step.
 */
using UIManaging.SnackBarSystem.Configurations;

namespace UIManaging.SnackBarSystem.SnackBars;

public sealed class InformationSnackBar : SnackBar<InformationSnackBarConfiguration>
{
    public override SnackBarType Type => SnackBarType.Information;
}

public sealed class InformationDarkSnackBar : SnackBar<InformationDarkSnackBarConfiguration>
{
    public override SnackBarType Type => SnackBarType.InformationDark;
}

/// <summary>
/// Differs from InformationSnackBar only in its configuration and Type, so nothing in this class
/// makes it short.
/// </summary>
public sealed class InformationShortSnackBar : SnackBar<InformationShortSnackBarConfiguration>
{
    public override SnackBarType Type => SnackBarType.InformationShort;
}

public sealed class MessagesLockedSnackBar : SnackBar<MessagesLockedSnackBarConfiguration>
{
    public override SnackBarType Type => SnackBarType.MessagesLocked;
}

public sealed class SuccessSnackBar : SnackBar<SuccessSnackBarConfiguration>
{
    public override SnackBarType Type => SnackBarType.Success;
}

public sealed class SuccessDarkSnackBar : SnackBar<SuccessDarkSnackBarConfiguration>
{
    public override SnackBarType Type => SnackBarType.SuccessDark;
}

public sealed class FailSnackBar : SnackBar<FailSnackBarConfiguration>
{
    public override SnackBarType Type => SnackBarType.Fail;
}

public sealed class PurchaseSuccessSnackBar : SnackBar<PurchaseSuccessSnackBarConfiguration>
{
    public override SnackBarType Type => SnackBarType.PurchaseSuccess;
}

/// <summary>
/// Takes the onboarding configuration, not SeasonLikesSnackBarConfiguration, which is a separate
/// type with ids for a notification and a quest.
/// </summary>
public sealed class OnboardingSeasonLikesSnackBar : SnackBar<OnboardingSeasonLikesSnackBarConfiguration>
{
    public override SnackBarType Type => SnackBarType.OnboardingSeasonLikes;
}
