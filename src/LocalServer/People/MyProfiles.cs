/*
 * Puts together the caller's whole profile from the person, the account, the country, the ledger
 * and the progress, and changes none of them. Get loads the counters and the progress once and
 * hands them to DescribeFeatures and DescribeProgress. These two tell the client of the same
 * unlocked features in different shapes, so a change to the rule in one has to be made in the
 * other.
 */
using LocalServer.Economy;
using LocalServer.Identity;
using LocalServer.StartUp;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Services.UserProfile;

namespace LocalServer.People;

/// <summary>Shows the callers themselves, with all that only they see.</summary>
public class MyProfiles(
    PeopleStore people, AccountStore accounts, Profiles profiles, ProgressBook progress, Ledger ledger, Countries countries,
    StartPack pack, EconomyRules rules, ServerSettings settings,
    Caller caller, TimeProvider clock)
{
    /// <summary>
    /// The reason by which Get asks the ledger whether the first coins were given. Whoever books
    /// them has to use this same text, or IsAdded stays false.
    /// </summary>
    public const string WELCOME_GIFT = "welcome gift";

    public MyProfile Get()
    {
        var person = people.Get(caller.Id);
        var account = accounts.Get(caller.Id);
        var country = countries.Get(account.Country);
        // A date still to come forbids a new nickname. The check below is written as "not later
        // than now" because a comparison with null is false: a null date thus allows the change.
        var nameChange = AccountEditor.NameChangeableOn(account);
        var counters = profiles.CountAll(person.Id);
        var mine = progress.Of(person.Id);
        // Some members have a rule for missing data. Without a birth date IsMinor is false; with
        // one, the caller is a minor until the birthday on which they reach the country's age of
        // consent. Without a parental consent on record, purchases are allowed. A supported
        // creator whose account is deleted is left out, although the person still holds the id.
        return new MyProfile
        {
            Nickname = person.Nickname,
            IsEmployee = settings.Employees.Contains(person.Nickname, StringComparer.OrdinalIgnoreCase),
            Bio = person.Bio,
            BioLinks = person.BioLinks,
            MainCharacterId = person.MainCharacterId,
            MainCharacterIds = [.. person.MainCharacters.Values],
            CharacterAccess = person.CharacterAccess,
            GenderId = person.GenderId,
            SupportedStarCreator = person.SupportedCreatorId is { } supported && people.Get(supported) is { IsDeleted: false } star
                ? CreatorCodes.Describe(star)
                : null,
            TaxationCountryId = person.CountryId,
            IsStarCreator = person.IsStarCreator,
            IsOnboardingCompleted = person.IsOnboardingCompleted,
            OnboardingTasksCompleted = person.IsOnboardingCompleted,
            RegistrationDate = person.RegisteredAt,
            AdvertisingTrackingEnabled = person.HasAdvertisingId,
            HasDefaultUsername = !person.HasChosenNickname,
            HasUpdatedCredentials = account.HasLoginMethod,
            BirthDate = account.BirthDate,
            IsMinor = account.BirthDate?.AddYears(country.AgeOfConsent) > clock.GetUtcNow().UtcDateTime,
            DataCollectionEnabled = account.DataCollectionAllowed,
            AnalyticsEnabled = account.AnalyticsEnabled,
            ParentalConsent = account.ParentalConsent,
            EmailRedacted = Redact(account.Email),
            UsernameUpdateAvailableOn = nameChange,
            IsNicknameChangeAllowed = !(nameChange > clock.GetUtcNow().UtcDateTime),
            DetectedLocationCountry = country.Iso2Code,
            MusicEnabled = country.EnableMusic,
            IsInAppPurchaseAllowed = account.ParentalConsent?.AllowInAppPurchase ?? true,
            UserBalance = ledger.BalanceOf(person.Id),
            InitialAccountBalance = new InitialAccountBalanceInfo
            {
                IsAdded = ledger.Has(person.Id, WELCOME_GIFT),
                SoftCurrency = rules.WelcomeSoftCurrency,
                HardCurrency = rules.WelcomeHardCurrency,
            },
            FeatureSettings = DescribeFeatures(counters.TotalVideoCount, progress.LevelOf(mine)),
            LevelingProgress = DescribeProgress(mine, counters, person.IsStarCreator),
        };
    }

    /// <summary>
    /// Creating levels depends on the number of videos, the other features on the level reached.
    /// Each entry also carries the present and the required value, so the client can show how much
    /// is missing.
    /// </summary>
    private FeatureSettings DescribeFeatures(int videos, int reached)
    {
        return new FeatureSettings
        {
            AllowCreatingNewLevel = videos >= rules.VideosToOpenLevels,
            CurrentVideoCount = videos,
            RequiredVideoCount = rules.VideosToOpenLevels,
            VideoToFeed = FromLevel(pack.Metadata.UnlockVideoToFeedOnLevel),
            CrewCreation = FromLevel(pack.Metadata.UnlockCrewCreationOnLevel),
            TemplateFromVideoCreation = FromLevel(pack.Metadata.UnlockCreateTemplateFromVideoOnLevel),
            VideoStyleTransformation = FromLevel(0),
        };

        // Reaching the level exactly is enough: at level 5 a feature that requires 5 is open,
        // while at level 3 it is closed and shown as 3 of 5.
        Settings FromLevel(int level) => new() { AllowFeature = reached >= level, CurrentValue = reached, RequiredValue = level };
    }

    /// <summary>
    /// Works out the level from the same progress that Get used for DescribeFeatures, so the three
    /// Allow members here agree with VideoToFeed, CrewCreation and TemplateFromVideoCreation there.
    /// </summary>
    private UserCard DescribeProgress(Progress mine, ProfileKPI counters, bool isStar)
    {
        var reached = progress.LevelOf(mine);
        return new UserCard
        {
            IsPremium = mine.IsPremium,
            Xp = progress.LevelsAround(mine.Xp),
            LikesReceivedToday = mine.LikesToday,
            LikesReceivedThisSeason = mine.LikesThisSeason,
            DailyQuestLikes = progress.DailyQuestsOf(mine),
            RewardClaimed = mine.ClaimedSeasonRewards,
            CreatorLevelRewardClaimed = mine.ClaimedCreatorRewards,
            OnboardingRewardClaimed = mine.ClaimedOnboardingRewards,
            OnboardingQuestCompletion = progress.QuestsOf(mine),
            IsStarCreator = isStar,
            TotalVideos = counters.TotalVideoCount,
            TotalLikes = (int)counters.VideoLikesCount,
            TotalFollowers = counters.FollowersCount,
            CreatorScore = mine.CreatorScore,
            CreatorScoreBadge = progress.BadgeOf(mine),
            AllowVideoToFeed = reached >= pack.Metadata.UnlockVideoToFeedOnLevel,
            AllowCrewCreation = reached >= pack.Metadata.UnlockCrewCreationOnLevel,
            AllowCreateTemplateFromVideo = reached >= pack.Metadata.UnlockCreateTemplateFromVideoOnLevel,
        };
    }

    /// <summary>
    /// Keeps the first character and everything from the @ on, and puts a star for each character
    /// between. With the @ at index 4, three stars are written. With it at index 1 nothing lies
    /// between, but Math.Max still gives one star, so a name of one letter looks like a name of
    /// two.
    /// </summary>
    private static string? Redact(string? email)
    {
        // Somebody without an email gets null, not an empty text.
        if (email?.IndexOf('@') is not { } at) return null;
        return email[0] + new string('*', Math.Max(1, at - 1)) + email[at..];
    }
}
