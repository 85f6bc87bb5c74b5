using Extensions;
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.UmaEditorPage.Ui;

public sealed class UmaEditorPageNew : GenericPage<UmaEditorArgs>
{
    [Expected] private UmaEditor _umaEditor = null!;

    public override PageId Id => PageId.UmaEditorNew;

    public override bool HoldsUnsavedWork => true;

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
