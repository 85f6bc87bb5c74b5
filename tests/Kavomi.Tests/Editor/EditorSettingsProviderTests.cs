using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Results;
using UIManaging.Pages.LevelEditor;

namespace Kavomi.Tests.Editor;

public class EditorSettingsProviderTests
{
    private readonly StandIn<IEditorSettingsRavura> _server = StandIn<IEditorSettingsRavura>.Create();

    [Fact]
    public async Task Only_real_answers_are_kept()
    {
        var settings = new EditorsSettings();
        // The order matters, as each request takes one answer. The cancelled one and the one with
        // status 403 give null, the other error throws, and the success is taken by the explicit
        // fetch.
        var answers = new Queue<Result<EditorsSettings>>(
        [
            Result<EditorsSettings>.Cancelled(),
            Result<EditorsSettings>.Error("Status:403"),
            Result<EditorsSettings>.Error("Internal error"),
            Result<EditorsSettings>.Success(settings),
        ]);
        var provider = new EditorSettingsProvider(
            _server.On(nameof(IEditorSettingsRavura.GetDefaultSettings), _ => Task.FromResult(answers.Dequeue())).Object);

        Assert.Null(await provider.GetDefaultEditorSettings());
        Assert.Null(await provider.GetDefaultEditorSettings());
        var failure = await Assert.ThrowsAsync<InvalidOperationException>(() => provider.GetDefaultEditorSettings());
        await provider.FetchDefaultEditorSettings();

        Assert.Equal("Failed getting editor settings. Reason: Internal error", failure.Message);
        // The queue is empty by now and another request would throw, so these settings can only be
        // the ones kept by the fetch.
        Assert.Same(settings, await provider.GetDefaultEditorSettings());
    }

    [Fact]
    public async Task Each_task_has_settings_of_its_own()
    {
        // Creates a new object for each request. Getting the same one twice for task 42 therefore
        // means that it was kept, and under its own task id, since 43 was asked for in between.
        _server.On(nameof(IEditorSettingsRavura.GetSettingForTask),
            _ => Task.FromResult(Result<EditorsSettings>.Success(new EditorsSettings())));
        var provider = new EditorSettingsProvider(_server.Object);

        var first = await provider.GetEditorSettingsForTask(42);

        Assert.NotSame(first, await provider.GetEditorSettingsForTask(43));
        Assert.Same(first, await provider.GetEditorSettingsForTask(42));
    }
}
