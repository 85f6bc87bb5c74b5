using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Template;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Makes the event for the next take, from the target event or from a template.
internal sealed partial class LevelManager
{
    public event Action? TemplateApplyingStarted;
    public event Action? TemplateApplyingCompleted;
    public event Action<ApplyingTemplateArgs>? TemplateApplied;

    public void PrepareNewEventBasedOnTarget()
    {
        eventEditor.ResetEditingEvent();
        eventEditor.SetLevelSequenceNumber(NextSequenceNumber);
        EditingCharacterSequenceNumber = eventEditor.TargetCharacterSequenceNumber;
        if (AudioCueManager.HasRunOut(TargetEvent)) TargetEvent.RemoveMusic();
        ChooseRecordingMode();
        ApplyGroupFocusSettings();
        UnloadNotUsedByTargetEventAssets();
    }

    public async void CreateFreshEventBasedOnTemplate(ApplyingTemplateArgs args)
    {
        TemplateApplyingStarted?.Invoke();
        var onSetup = args.OnEventSetupCallback;
        args = args with { OnEventSetupCallback = OnEventSetup };
        await ReportingFailure(async () =>
        {
            await eventEditor.CreateFreshEventBasedOnTemplate(args);
            eventEditor.SetLevelSequenceNumber(NextSequenceNumber);
        });

        async void OnEventSetup() => await ReportingFailure(() =>
        {
            onSetup?.Invoke();
            return FinishTemplateSetup(args);
        });
    }

    public async void CreateFreshEventBasedOnTemplate(TemplateInfo info, CharacterFullInfo[] characters) =>
        await ReportingFailure(async () =>
        {
            var roles = (await templateProvider.GetRequiredTemplateEvent(info.Id)).GetUniqueCharacterIds();
            ReplaceCharacterData[] cast = [.. roles.Select((role, index) => new ReplaceCharacterData(role, characters[index], null))];
            CreateFreshEventBasedOnTemplate(new ApplyingTemplateArgs { Template = info, ReplaceCharactersData = cast });
        });

    public void UnlinkEventFromTemplate() => TargetEvent.TemplateId = null;

    private async Task FinishTemplateSetup(ApplyingTemplateArgs args)
    {
        // With all assets loaded already, this runs before the event editor's task has ended.
        eventEditor.SetLevelSequenceNumber(NextSequenceNumber);
        UnloadNotUsedByTargetEventAssets();
        SetupFaceTrackingBasedOnTemplate(await templateProvider.GetRequiredTemplateEvent(args.Template.Id));
        ChooseRecordingMode();
        EditingCharacterSequenceNumber = eventEditor.TargetCharacterSequenceNumber;
        TemplateApplyingCompleted?.Invoke();
        TemplateApplied?.Invoke(args);
    }

    /// <summary>The editor waits behind its loading popup, which offers a way back only when it hears of the failure.</summary>
    private async Task ReportingFailure(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception exception)
        {
            Log.Error(exception.ToString());
            exceptionCatcher.TryCatchBlockTriggered();
        }
    }
}
