/*
 * Links the events of a step's view to its EditingStepModel, whose move events carry the user on
 * through the flow. The base presenter passes back and next straight on and leaves showing and
 * hiding empty; subclasses override these to pick another way, await a purchase, save an outfit or
 * set up face tracking. The level manager is shared by them, and its
 * EditingCharacterSequenceNumber is set anew when dressing up or recording is shown.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Turns what the user wants in a step's view into moves of the flow, and does the step's own work.</summary>
public abstract class BaseEditingStepPresenter : GenericPresenter<EditingStepModel, BaseEditingStepView>
{
    protected override void OnInitialized()
    {
        View.Shown += OnShown;
        View.Hidden += OnHidden;
        View.MoveBack += OnMoveBack;
        View.MoveNext += OnMoveNext;
    }

    protected override void BeforeCleanUp()
    {
        View.MoveNext -= OnMoveNext;
        View.MoveBack -= OnMoveBack;
        View.Hidden -= OnHidden;
        View.Shown -= OnShown;
    }

    protected virtual void OnMoveBack() => Model.MoveBackAction();

    protected virtual void OnMoveNext() => Model.MoveNextAction();

    protected virtual void OnShown() { }

    protected virtual void OnHidden() { }
}

/// <summary>Users dress only their own characters; with another's they go straight to recording.</summary>
public sealed class SetStageStepPresenter(IAuthRavura ravura, ILevelManager levelManager) : BaseEditingStepPresenter
{
    protected override void OnMoveNext()
    {
        // Only the first character controller of the event decides, and First throws if there is
        // none.
        var character = levelManager.GetRequiredTargetEvent().CharacterController.First().Character;
        if (character.GroupId == ravura.Profile!.GroupId) Model.MoveNextAction();
        else Model.MoveToDefaultAction();
    }
}

/// <summary>Lets the user go on when his outfit is paid for, and then saves it.</summary>
public sealed class DressUpStepPresenter(
    ILevelManager levelManager, LevelEditorPageModel pageModel, ShoppingCartHelper shoppingCartHelper, UserBalanceView userBalanceView,
    SnackBarHelper snackBarHelper, LevelEditorWardrobeLocalization texts) : BaseEditingStepPresenter
{
    /// <summary>
    /// As the first step of the flow it edits the character the level targets, with a negative
    /// number raised to 0: -1 gives 0, 2 stays 2. Later in the flow it is character 0 in each case.
    /// </summary>
    protected override void OnShown() =>
        levelManager.EditingCharacterSequenceNumber = Model.IsFirstInFlow ? Math.Max(0, levelManager.TargetCharacterSequenceNumber) : 0;

    protected override async void OnMoveNext()
    {
        if (!shoppingCartHelper.HasNotPurchasedItems)
        {
            base.OnMoveNext();
            return;
        }

        userBalanceView.SceneObject.SetActive(true);
        var isPaid = await shoppingCartHelper.TryPurchaseAllAsync();
        // The page may have been torn down during the purchase; its view must then not be touched,
        // nor the flow moved.
        if (userBalanceView.IsDestroyed) return;

        userBalanceView.SceneObject.SetActive(false);
        // If the purchase did not go through, the user stays on this step.
        if (isPaid) base.OnMoveNext();
    }

    protected override async void OnHidden()
    {
        // Nothing is saved when the user is leaving the editor, or while the outfit still holds
        // items that are not paid for.
        if (Model.IsExiting || shoppingCartHelper.HasNotPurchasedItems) return;

        // Whether there is something to save is read before the await, since the saving itself may
        // change it.
        var (needsSaving, isSaved) = (levelManager.EditingCharacterController?.UnsavedOutfitEnabled == true, false);
        pageModel.OnOutfitSaveStarted();
        try
        {
            isSaved = await levelManager.SaveEditedOutfit(saveManual: false);
        }
        catch (OperationCanceledException)
        {
            // The finally block still runs on this return, so the page model hears of the end, but
            // a cancelled save shows no message.
            return;
        }
        catch (Exception exception)
        {
            Log.Error(exception.ToString());
        }
        finally
        {
            pageModel.OnOutfitSaved();
        }

        // A save that brought nothing is reported only if there were unsaved changes; a logged
        // exception leaves isSaved false and ends here too.
        if (needsSaving && !isSaved) snackBarHelper.ShowFailSnackBar(texts.SavingFailed);
    }
}

/// <summary>Has the face recorded, if the user lets the camera see him.</summary>
public sealed class RecordingStepPresenter(ILevelManager levelManager, CameraPermissionHandler cameraPermissionHandler)
    : BaseEditingStepPresenter
{
    protected override void OnShown()
    {
        // Dressing up was about one character; the camera still frames whom it framed before.
        levelManager.EditingCharacterSequenceNumber = levelManager.TargetCharacterSequenceNumber;
        // Three cases: permission granted sets face tracking now; not yet asked, with a camera
        // present, asks first; refused, or no camera, leaves face tracking as it is.
        if (cameraPermissionHandler.IsPermissionGranted) EnableFaceTrackingIfNeeded();
        else if (!cameraPermissionHandler.IsStatusDetermined && CameraPermissionHandler.HasCamera)
            cameraPermissionHandler.RequestPermission(OnPermissionRequested);
    }

    private void OnPermissionRequested(PermissionRequestResult result)
    {
        if (result.IsGranted) EnableFaceTrackingIfNeeded();
    }

    private void EnableFaceTrackingIfNeeded()
    {
        var lastTakeHasFace = levelManager.GetLastEvent()?.HasFaceAnimation() == true;
        // An empty level starts with face tracking on; otherwise it follows the last take, so a
        // last take without a face turns it off.
        levelManager.SetFaceTracking(levelManager.IsLevelEmpty || lastTakeHasFace);
        ((RecordingStepView)View).RefreshFaceTrackStatus();
    }
}
