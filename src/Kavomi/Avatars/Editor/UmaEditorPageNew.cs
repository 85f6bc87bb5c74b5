/*
 * Ties the character editor to page navigation: it initializes the editor when the page is
 * displayed and cleans it up when hiding begins. Unsaved work travels back through the same
 * arguments object.
 */
using Extensions;
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.UmaEditorPage.Ui;

public sealed class UmaEditorPageNew : GenericPage<UmaEditorArgs>
{
    [Expected] private UmaEditor _umaEditor = null!;

    public override PageId Id => PageId.UmaEditorNew;

    public override bool HoldsUnsavedWork => true;

    /// <summary>An outfit belongs to a video that is being made, which cannot wait.</summary>
    public override bool KeepsWorkForReturn => OpenPageArgs.ConfirmActionType == CharacterEditorConfirmActionType.SaveCharacter;

    protected override UmaEditorArgs BackToPageArgs
    {
        get
        {
            // Read from the live editor, so it must happen before CleanUp. In the other modes
            // UnsavedLook stays as it was.
            if (KeepsWorkForReturn) OpenPageArgs.UnsavedLook = _umaEditor.UnsavedLook;
            return OpenPageArgs;
        }
    }

    protected override void OnDisplayStart(UmaEditorArgs args)
    {
        base.OnDisplayStart(args);
        _umaEditor.Initialize(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _umaEditor.CleanUp();
        base.OnHidingBegin(onComplete);
    }
}
