using Common.Exceptions;
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Template;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Makes the event for the next take, from the target event or from a template.</summary>
internal sealed class NextTakeSetup(
    TargetEventScene scene, EditedLevel level, IEventEditor eventEditor, EventCast cast, TakeRecorder recorder, FaceMirror faceMirror,
    NotUsedAssetsUnloader notUsedAssetsUnloader, ITemplateProvider templateProvider, IExceptionCatcher exceptionCatcher)
{
    public event Action? TemplateApplyingStarted;
    public event Action? TemplateApplyingCompleted;
    public event Action<ApplyingTemplateArgs>? TemplateApplied;

    /// <summary>Goes on where the target event ended.</summary>
    public void ContinueTargetEvent()
    {
        eventEditor.ResetEditingEvent();
        eventEditor.SetLevelSequenceNumber(level.NextSequenceNumber);
        cast.EditingNumber = cast.TargetNumber;
        if (AudioCueManager.HasRunOut(scene.Event)) scene.Event.RemoveMusic();
        recorder.ChooseMode();
        cast.ShareWithinGroup();
        notUsedAssetsUnloader.UnloadNotUsedAssets(scene.Event);
    }

    public async void ApplyTemplate(ApplyingTemplateArgs args)
    {
        TemplateApplyingStarted?.Invoke();
        var onSetup = args.OnEventSetupCallback;
        args = args with { OnEventSetupCallback = OnEventSetup };
        await ReportingFailure(async () =>
        {
            await eventEditor.CreateFreshEventBasedOnTemplate(args);
            eventEditor.SetLevelSequenceNumber(level.NextSequenceNumber);
        });

        async void OnEventSetup() => await ReportingFailure(() =>
        {
            onSetup?.Invoke();
            return FinishTemplate(args);
        });
    }

    /// <summary>The characters take the template's roles in their order.</summary>
    public async void ApplyTemplate(TemplateInfo info, CharacterFullInfo[] characters) => await ReportingFailure(async () =>
    {
        var roles = (await templateProvider.GetRequiredTemplateEvent(info.Id)).GetUniqueCharacterIds();
        ReplaceCharacterData[] replacements = [.. roles.Select((role, index) => new ReplaceCharacterData(role, characters[index], null))];
        ApplyTemplate(new ApplyingTemplateArgs { Template = info, ReplaceCharactersData = replacements });
    });

    private async Task FinishTemplate(ApplyingTemplateArgs args)
    {
        // With all assets loaded already, this runs before the event editor's task has ended.
        eventEditor.SetLevelSequenceNumber(level.NextSequenceNumber);
        notUsedAssetsUnloader.UnloadNotUsedAssets(scene.Event);
        faceMirror.SetupFor(await templateProvider.GetRequiredTemplateEvent(args.Template.Id));
        recorder.ChooseMode();
        cast.EditingNumber = cast.TargetNumber;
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
