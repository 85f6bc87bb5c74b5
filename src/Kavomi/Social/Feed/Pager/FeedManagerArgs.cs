using Navigation.Args;

namespace UIManaging.Pages.Feed.Core;

/// <summary>The videos of a pager, which grow as the user moves on, and the one to start at.</summary>
public sealed record FeedManagerArgs(List<FeedVideoModel> FeedVideoModels, int IndexOfFirstVideoToShow, BaseFeedArgs FeedArgs);
