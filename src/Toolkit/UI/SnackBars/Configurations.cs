/*
 * Carries the data for snack bars, with a configuration class for each kind, told apart by Type.
 * Some classes also override IsAdvice or LeadsElsewhere, mostly with a fixed true. Callers fill in
 * the rest through constructors or properties, and callbacks may be null.
 */
using UIManaging.Localization;

namespace UIManaging.SnackBarSystem.Configurations;

public sealed class InformationSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.Information;

    public override bool IsAdvice => true;
}

/// <summary>
/// Sets the same flag as the plain information kind; only Type differs.
/// </summary>
public sealed class InformationDarkSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.InformationDark;

    public override bool IsAdvice => true;
}

public sealed class InformationShortSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.InformationShort;

    public override bool IsAdvice => true;
}

/// <summary>
/// Overrides neither IsAdvice nor LeadsElsewhere, and nor do the success, fail, purchase and
/// onboarding kinds below: for them the base class decides.
/// </summary>
public sealed class MessagesLockedSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.MessagesLocked;
}

public sealed class AssetLoadingSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.AssetLoading;

    public override bool IsAdvice => true;
}

public sealed class SuccessSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.Success;
}

public sealed class SuccessDarkSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.SuccessDark;
}

public sealed class FailSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.Fail;
}

public sealed class PurchaseSuccessSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.PurchaseSuccess;
}

public sealed class PurchaseFailedSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.PurchaseFailed;
}

public sealed class OnboardingSeasonLikesSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.OnboardingSeasonLikes;
}

public sealed class SeasonLikesSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.SeasonLikes;

    public override bool LeadsElsewhere => true;

    /// <summary>
    /// Can be given only while the object is being created; null when left out, as is QuestId.
    /// </summary>
    public long? NotificationId { get; init; }

    public long? QuestId { get; init; }
}

public sealed class VideoPublishedSnackBarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.VideoPublished;

    /// <summary>
    /// Worked out at each reading: it turns true as soon as OnClick is set and false again when
    /// that becomes null.
    /// </summary>
    public override bool LeadsElsewhere => OnClick is not null;

    public Texture? Thumbnail { get; set; }

    public string? Description { get; set; }

    /// <summary>Where the video's file is; empty when it cannot be shared.</summary>
    public string? SharingUrl { get; set; }

    public bool IsNonLevelVideo { get; set; }

    public Action? OnClick { get; set; }

    public Action? OnShareClick { get; set; }
}

public sealed class AssetSnackBarConfiguration : SnackBarConfiguration
{
    /// <summary>
    /// Title belongs to the base class, while Description and Thumbnail have no setter and stay as
    /// given here. Hand over a sprite that nothing else uses, since it does not outlive the bar.
    /// </summary>
    public AssetSnackBarConfiguration(string title, string description, Sprite? thumbnail)
    {
        (Title, Description, Thumbnail) = (title, description, thumbnail);
    }

    public override SnackBarType Type => SnackBarType.AssetClaimed;

    public string Description { get; }

    /// <summary>The bar destroys it when it has gone.</summary>
    public Sprite? Thumbnail { get; }
}

public sealed class InviterFollowedSnackbarConfiguration : SnackBarConfiguration
{
    /// <summary>
    /// The term is looked up once, here: a configuration made before Terms.Current changes is given
    /// the title of the earlier terms.
    /// </summary>
    public InviterFollowedSnackbarConfiguration(string nickname, Action? onClick)
    {
        (Title, Nickname, OnClick) = (Terms.Current.Get("INVITER_FOLLOWED"), nickname, onClick);
    }

    public override SnackBarType Type => SnackBarType.InviterFollowed;

    /// <summary>
    /// True even when OnClick is null, unlike the published video, where the flag depends on the
    /// callback.
    /// </summary>
    public override bool LeadsElsewhere => true;

    public string Nickname { get; }

    public Action? OnClick { get; }
}

public sealed class StyleBattleResultCompletedSnackbarConfiguration : SnackBarConfiguration
{
    /// <summary>
    /// As with the followed inviter, the title is looked up at creation, and a null callback does
    /// not change LeadsElsewhere.
    /// </summary>
    public StyleBattleResultCompletedSnackbarConfiguration(Action? onViewButtonClick)
    {
        (Title, OnViewButtonClick) = (Terms.Current.Get("STYLE_RESULT_READY"), onViewButtonClick);
    }

    public override SnackBarType Type => SnackBarType.StyleBattleResultCompleted;

    public override bool LeadsElsewhere => true;

    public Action? OnViewButtonClick { get; }
}

public sealed class VideoSharedToChatSnackbarConfiguration : SnackBarConfiguration
{
    public override SnackBarType Type => SnackBarType.VideoSharedToChat;

    public override bool LeadsElsewhere => true;

    /// <summary>
    /// Not nullable, so it is 0 when left out, whereas the ids of SeasonLikesSnackBarConfiguration
    /// are then null.
    /// </summary>
    public long CrewId { get; init; }

    public Action? OnViewButton { get; init; }
}
