/*
 * Connects the buttons and tabs of the stage with a StageSet and the choices of a StageCatalogue.
 * OnStarted wires the events and sends Open through Run; Open gets the set and the choices ready,
 * shows the first ones and only then lets input in. Later steps go through Run too, which turns
 * the spinner on while a change lasts and writes an IOException into the count label. The spinner
 * is thus also the lock: Step does nothing while it is on.
 */
using Modules.InputHandling;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelViewPort;
using Modules.VideoRecording;

namespace Kavomi.Stage;

/// <summary>Shows the stage, and steps through places, assets and camera moves by their names.</summary>
public sealed class StagePanel : Component
{
    [Expected] private LevelViewPort _viewPort = null!;
    [Expected] private Label _name = null!;
    [Expected] private Label _count = null!;
    [Expected] private SceneObject _spinner = null!;

    /// <summary>In the order of the choices.</summary>
    [Expected] private Toggle[] _tabs = [];

    [Inject] private StageSet _set = null!;
    [Inject] private StageCatalogue _catalogue = null!;
    [Inject] private IInputManager _input = null!;
    [Inject] private ICameraInputController _cameraInput = null!;
    [Inject] private IVideoRecorder _videoRecorder = null!;

    public StageChoice? Choice { get; private set; }

    public bool IsBusy => _spinner.IsActive;

    public void ShowNext() => Step(1);

    public void ShowPrevious() => Step(-1);

    protected override void OnStarted()
    {
        // Place and render texture may come in either order, so both events lead to ShowCamera,
        // which does nothing without a place.
        _set.PlaceChanged += ShowCamera;
        _viewPort.Initialized += ShowCamera;
        _videoRecorder.RecordingEnded += ReopenViewPort;
        _videoRecorder.RecordingCanceled += ReopenViewPort;
        _cameraInput.CameraModificationCompleted += _set.RestartCameraMove;
        Run(Open);
    }

    private async Task Open()
    {
        await _set.OpenAsync();
        var choices = await _catalogue.FetchAsync();
        // A toggle that goes off selects the present choice again, so only one that goes on
        // changes anything. Zip ends at the shorter list, so a spare tab gets no handler.
        foreach (var (tab, choice) in _tabs.Zip(choices)) tab.OnValueChanged += isOn => Select(isOn ? choice : Choice);
        Select(choices[0]);
        await choices.First(choice => choice.Title == "Dance").Current.Show();
        await choices[0].Current.Show();
        _viewPort.Init();
        _input.Enable(true);
        _cameraInput.Activate(true);
    }

    private void Select(StageChoice? choice)
    {
        Choice = choice;
        if (choice is not null)
            (_name.Text, _count.Text) = (choice.Current.Name, $"{choice.Title} {choice.Index + 1} of {choice.Options.Length}");
    }

    private void Step(int by)
    {
        if (!IsBusy && Choice is { } choice) Run(() => choice.Step(by));
    }

    private async void Run(Func<Task> change)
    {
        _spinner.SetActive(true);
        try
        {
            var changing = change();
            // Comes after the call but before the wait, so the labels show whatever the change has
            // already set while the rest still loads.
            Select(Choice);
            await changing;
        }
        catch (IOException failure)
        {
            Log.Error(_count.Text = failure.Message);
        }
        finally
        {
            _spinner.SetActive(false);
        }
    }

    private void ShowCamera() => _set.Place?.Camera.Target = _viewPort.RenderTexture;

    private void ReopenViewPort()
    {
        _viewPort.SceneObject.SetActive(true);
        _viewPort.Init();
    }
}
