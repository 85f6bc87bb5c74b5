/*
 * Reads the editor settings of tasks 1 and 13 straight from the server's TaskEditors and checks
 * that they allow different things.
 */
using LocalServer.Economy;

namespace LocalServer.Tests;

public class TaskEditorTests
{
    [Fact]
    public async Task Each_task_limits_the_editors_in_its_own_way()
    {
        await using var server = await TestServer.StartAsync();

        await server.ChangeAsync<TaskEditors>(editors =>
        {
            // The two tasks are opposites here: the first allows only camera filters of the three
            // things compared, the second all but those.
            var (wave, moves) = (editors.GetSettings(1).PostRecordEditorSettings, editors.GetSettings(13).PostRecordEditorSettings);
            Assert.Equal((false, false), (wave.SetLocationSettings.AllowChangeSetLocation, wave.EventCreationSettings.AllowEventCreation));
            Assert.Equal((true, true), (moves.SetLocationSettings.AllowChangeSetLocation, moves.EventCreationSettings.AllowEventCreation));
            Assert.Equal((true, false), (wave.CameraFilterSettings.AllowEditing, moves.CameraFilterSettings.AllowEditing));
        });
    }
}
