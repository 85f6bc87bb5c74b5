/*
 * Runs AndroidPermissionsHelper against a simulated device. DevicePermissions.Current plays the
 * operating system: its indexer says what is granted, and its Ask delegate stands for the question
 * put to the user. The tests send their requests through Request, which puts both outcomes into
 * one list, "granted" or the reason of the refusal, so a single comparison shows which callback
 * ran and how often.
 */
using Common.Permissions;
using Engine.Device;
using Engine.Tests;

namespace Kavomi.Tests.Foundation;

public sealed class PermissionsHelperTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly AndroidPermissionsHelper _helper = new();
    private readonly List<string> _answers = [];

    public PermissionsHelperTests() => _world.World.Set(new MediaDevices([]));

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_permission_is_undetermined_until_the_app_has_asked_once()
    {
        // The device grants contacts already, yet the state stays NotDetermined, because it also
        // depends on whether the app has asked before.
        DevicePermissions.Current[Permission.Contacts] = true;
        Assert.Equal(PermissionStatus.NotDetermined, _helper.GetPermissionState(PermissionTarget.Contacts));

        Request(PermissionTarget.Contacts);

        Assert.True(_helper.HasPermission(PermissionTarget.Contacts));
        Assert.Equal(["granted"], _answers);
    }

    [Theory]
    [InlineData(PermissionTarget.Camera, "[AndroidPermissionsHelper] Permission CAMERA was not granted.")]
    [InlineData(PermissionTarget.Contacts, "[AndroidPermissionsHelper] Permission READ_CONTACTS was not granted.")]
    [InlineData(PermissionTarget.Notifications, "[AndroidPermissionsHelper] Access to permissions was not granted.")]
    public void A_refusal_says_why_and_stays(PermissionTarget target, string reason)
    {
        DevicePermissions.Current.Ask = _ => Task.FromResult(false);

        Request(target);

        Assert.Equal([reason], _answers);
        Assert.Equal(PermissionStatus.Denied, _helper.GetPermissionState(target));
    }

    [Fact]
    public void The_answer_comes_when_the_user_gives_it_and_he_is_asked_once()
    {
        var questions = new List<TaskCompletionSource<bool>>();
        DevicePermissions.Current.Ask = _ =>
        {
            // The question stays open until the test completes it, so the time between asking and
            // answering can be observed.
            questions.Add(new TaskCompletionSource<bool>());
            return questions[^1].Task;
        };

        Request(PermissionTarget.Notifications);
        Assert.Empty(_answers);
        questions[0].SetResult(true);
        // The answer needs a frame to get through before the second request, which then succeeds
        // without a new question.
        _world.Step();
        Request(PermissionTarget.Notifications);

        Assert.Equal(["granted", "granted"], _answers);
        Assert.Single(questions);
    }

    private void Request(PermissionTarget target) => _helper.RequestPermission(target, () => _answers.Add("granted"), _answers.Add);
}
