namespace UIManaging.Localization;

public sealed class VotingFeedLocalization : LocalizedTexts
{
    public string ResultsNotLoaded => Text();

    public string ChallengeNotStarted => Text();
}
