namespace UIManaging.Localization;

public sealed class VotingFeedLocalization : LocalizedTexts
{
    /// <summary>Between two numbers: 1 of 3.</summary>
    public string VotesOf => Text();

    public string ResultsNotLoaded => Text();

    public string ChallengeNotStarted => Text();
}
