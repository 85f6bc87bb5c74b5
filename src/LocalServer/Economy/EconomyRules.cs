namespace LocalServer.Economy;

/// <summary>What things are worth; a setting of the server.</summary>
public class EconomyRules
{
    public int WelcomeSoftCurrency { get; set; } = 500;
    public int WelcomeHardCurrency { get; set; } = 20;
    public int InvitationSoftCurrency { get; set; } = 100;

    /// <summary>Videos of one's own until templates and remixes open. 0 lets everybody begin with them.</summary>
    public int VideosToOpenLevels { get; set; }

    public Gain OwnVideo { get; set; } = new(50, 20, 10);
    public Gain VideoFromTemplate { get; set; } = new(30, 10, 5);
    public Gain LikeGiven { get; set; } = new(1, 0, 1);
    public Gain LikeReceived { get; set; } = new(2, 1, 1);
    public Gain FirstLoginOfDay { get; set; } = new(10, 0, 2);
    public int LikesRewardedADay { get; set; } = 50;
    public int SharesRewardedADay { get; set; } = 5;
    public int ShareSoftCurrency { get; set; } = 10;

    /// <summary>For rating a handful of videos.</summary>
    public int RaterSoftCurrency { get; set; } = 25;

    /// <summary>For a rated video: bronze, silver and gold.</summary>
    public List<int> RatedSoftCurrency { get; set; } = [10, 25, 50];

    /// <summary>For all in a style battle who are not among its winners.</summary>
    public int BattleSoftCurrency { get; set; } = 10;
}

/// <summary>What an action brings its author.</summary>
public record Gain(int Xp, int CreatorScore, int Trophies);
