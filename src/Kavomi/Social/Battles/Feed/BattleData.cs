using UIManaging.Common;

namespace UIManaging.Pages.VotingFeed;

/// <summary>Videos of which the user likes one best.</summary>
public sealed record BattleData(long BattleId, string TaskName, BattleVideoData[] BattleVideos);

/// <summary>One of the videos. Its scores, in hundredths of a star, are shown when it was chosen, and when it was not.</summary>
public sealed record BattleVideoData(ILocalVideoModel VideoModel, float WinScore, float LoseScore);
