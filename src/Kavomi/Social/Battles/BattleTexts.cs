/*
 * Holds the message shown when a challenge fails to start.
 */
namespace UIManaging.Localization;

public sealed class VotingFeedLocalization : LocalizedTexts
{
    public string ChallengeNotStarted => Text();
}
