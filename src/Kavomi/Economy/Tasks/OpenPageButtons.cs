/*
 * Each click builds new args for its page, so nothing set during an earlier visit is carried over.
 */
using Navigation.Args;
using UIManaging.Common;

namespace UIManaging.Pages.Tasks;

public sealed class OpenTasksPageButton : ButtonBase
{
    protected override void OnClick() => Manager.MoveNext(new TasksPageArgs());
}

public sealed class OpenCreatePostPageButton : ButtonBase
{
    protected override void OnClick() => Manager.MoveNext(new CreatePostPageArgs());
}
