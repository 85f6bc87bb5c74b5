using Modules.AssetsStoraging.Core;

namespace Common.RavuraAdapter;

/// <summary>Has the level of video messages ready before the user begins one.</summary>
public sealed class VideoMessageLevelPrefetch(ILevelService levelService) : IStartupPrefetch
{
    public void OnCriticalDataLoaded() => levelService.FetchLevelForVideoMessage();
}
