/*
 * Runs the start-up services one after another when the component starts, with the user interface
 * second. An exception from crash reporting is logged and the rest goes on; one from any other
 * call keeps those after it from running.
 */
using Common;
using Modules.AudioOutputManaging;
using Modules.CrashReporting;
using Modules.FrameRate;
using Modules.RenderingPipelineManagement;

namespace AppStart;

/// <summary>Starts the user interface once all services are known.</summary>
public sealed class AppInitializer : Component
{
    [Inject] private IDeviceAudioOutputControl _deviceAudioOutputControl = null!;
    [Inject] private UiInitializer _uiInitializer = null!;
    [Inject] private IRenderingPipelineManager _renderingPipelineManager = null!;
    [Inject] private CrashReportManager _crashReportManager = null!;
    [Inject] private IFrameRateControl _frameRateControl = null!;

    protected override void OnStarted()
    {
        _deviceAudioOutputControl.Run();
        _uiInitializer.Run();
        _renderingPipelineManager.Init();
        // The optimized scale takes the Default pipeline, anything else HighQuality.
        _renderingPipelineManager.SetPipeline(AppSettings.UseOptimizedRenderingScale ? PipelineType.Default : PipelineType.HighQuality);
        InitializeCrashReport();
        _frameRateControl.Initialize();
    }

    /// <summary>
    /// Catches everything, so that the frame rate is still set up when crash reporting fails.
    /// </summary>
    private void InitializeCrashReport()
    {
        try
        {
            _crashReportManager.Reinitialize();
        }
        catch (Exception exception)
        {
            Log.Error(exception.Message);
        }
    }
}
