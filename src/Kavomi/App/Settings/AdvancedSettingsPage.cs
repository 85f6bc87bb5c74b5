/*
 * Lets three toggles change values in AppSettings at the moment they are flipped, with no separate
 * saving step. OnInit copies the stored values into the toggles and only then attaches one handler
 * to each. A handler writes the setting first, the one for rendering also switches the pipeline,
 * and Warn then opens an alert for the costlier position. The alert only informs: by then the
 * setting has changed, and the popup carries no callback to undo it.
 */
using Common;
using Modules.RenderingPipelineManagement;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.AdvancedSettingsPage;

/// <summary>Lets the user trade speed and memory for quality. Whoever chooses the heavier way is told what it costs.</summary>
public sealed class AdvancedSettingsPage : AnimatedGenericPage<AdvancedSettingsPageArgs>
{
    [Expected] private Toggle _hiResRender = null!;
    [Expected] private Toggle _hiResExport = null!;
    [Expected] private Toggle _optimizedMemory = null!;

    [Inject] private IRenderingPipelineManager _renderingPipelineManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SettingsLocalization _localization = null!;

    public override PageId Id => PageId.AdvancedSettings;

    protected override void OnInit(PageManager pageManager)
    {
        // The first two settings store the optimized way while their toggles show the opposite, so
        // a stored true appears as off; the memory toggle is not inverted.
        _hiResRender.SetIsOnWithoutNotify(!AppSettings.UseOptimizedRenderingScale);
        _hiResExport.SetIsOnWithoutNotify(!AppSettings.UseOptimizedCapturingScale);
        _optimizedMemory.SetIsOnWithoutNotify(AppSettings.UseOptimizedMemory);
        _hiResRender.OnValueChanged += SetHiResRender;
        _hiResExport.OnValueChanged += SetHiResExport;
        _optimizedMemory.OnValueChanged += SetOptimizedMemory;
    }

    private void SetHiResRender(bool isOn)
    {
        AppSettings.UseOptimizedRenderingScale = !isOn;
        _renderingPipelineManager.SetPipeline(isOn ? PipelineType.HighQuality : PipelineType.Default);
        if (isOn) Warn(_localization.HiResRenderAlert);
    }

    private void SetHiResExport(bool isOn)
    {
        AppSettings.UseOptimizedCapturingScale = !isOn;
        if (isOn) Warn(_localization.HiResExportAlert);
    }

    private void SetOptimizedMemory(bool isOn)
    {
        AppSettings.UseOptimizedMemory = isOn;
        // Off is the costlier position here, so the test is the reverse of the two above.
        if (!isOn) Warn(_localization.OptiMemAlert);
    }

    private void Warn(string description) => _popupManager.ShowPopup(new AlertPopupConfiguration
    {
        PopupType = PopupType.AlertWithTitlePopup,
        Title = _localization.CommonAlertTitle,
        Description = description,
        ConfirmButtonText = _localization.CommonAlertButton,
    });
}
