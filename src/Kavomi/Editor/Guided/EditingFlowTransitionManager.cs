namespace UIManaging.Pages.LevelEditor;

/// <summary>Puts the view of one step in the place of another's.</summary>
public sealed class EditingFlowTransitionManager(IReadOnlyList<BaseEditingStepView> views)
{
    /// <summary>All views begin hidden.</summary>
    public Task InitializeAsync() => Task.WhenAll(views.Select(view => Leave(view, instant: true)));

    /// <summary>To and from recording there is no motion: the whole scene changes its controls.</summary>
    public async Task SwitchAsync(LevelEditorState? from, LevelEditorState to)
    {
        if (from == to) return;

        var (left, entered) = (Find(from), Find(to));
        var instant = from == LevelEditorState.Default || to == LevelEditorState.Default;
        await Task.WhenAll(Leave(left, instant), Enter(entered, instant));
    }

    private static async Task Leave(BaseEditingStepView? view, bool instant)
    {
        if (view is null) return;

        await view.TransitOutAsync(instant);
        view.Hide();
    }

    private static Task Enter(BaseEditingStepView? view, bool instant)
    {
        if (view is null) return Task.CompletedTask;

        view.Show();
        return view.TransitInAsync(instant);
    }

    private BaseEditingStepView? Find(LevelEditorState? state) => views.FirstOrDefault(view => view.State == state);
}
