/*
 * Lets the user report a video by choosing a reason and, if wished, writing a message. OnInit
 * wires the controls, and OnDisplayStart empties the message and starts DownloadReportReasons,
 * which fills the dropdown or shows the failed state, from where a retry starts it again. The
 * chosen index leads Submit to the reason whose id is sent. Both requests outlive an await, so
 * each checks IsShowing with the args it began with before it touches the page.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using Ravura.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.ReportPage;

public sealed class ReportPageArgs(Video video) : PageArgs
{
    public override PageId TargetPage => PageId.ReportPage;

    public Video Video => video;
}

/// <summary>Translates the reasons that the server names.</summary>
public sealed class VideoReportReasonMapping : LocalizationMapping;

/// <summary>Tells the moderators what is wrong with a video.</summary>
public sealed class ReportPage : AnimatedGenericPage<ReportPageArgs>
{
    [Expected] private Button _submitButton = null!;
    [Expected] private Label _descriptionLimitText = null!;
    [Expected] private RichTextDropdown _reasonDropdown = null!;
    [Expected] private InputField _descriptionInputField = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private IVideoRavura _ravura = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private FeedLocalization _localization = null!;
    [Inject] private VideoReportReasonMapping _reportReasonLocalization = null!;

    /// <summary>
    /// In the same order as the dropdown's options, so that the dropdown's Value is an index into
    /// this array. Change both together.
    /// </summary>
    private VideoReportReason[] _videoReportReasons = [];

    public override PageId Id => PageId.ReportPage;

    protected override void OnInit(PageManager pageManager)
    {
        _submitButton.OnClick += () => _submitButton.Run(Submit);
        _states.RetryRequested += () => DownloadReportReasons(OpenPageArgs);
        // Index 0 is a real reason and -1 means that none is chosen, hence the comparison with
        // zero. It also keeps Submit from indexing the array with -1.
        _reasonDropdown.OnValueChanged += reason => _submitButton.Interactable = reason >= 0;
        _descriptionInputField.OnValueChanged += _ => RefreshDescriptionLimitText();
    }

    protected override void OnDisplayStart(ReportPageArgs args)
    {
        base.OnDisplayStart(args);
        // Setting the text without notifying skips the handler from OnInit, so the remaining count
        // has to be refreshed by hand.
        _descriptionInputField.SetTextWithoutNotify("");
        RefreshDescriptionLimitText();
        DownloadReportReasons(args);
    }

    /// <summary>
    /// Shows what is left, not what is used: with a limit of 200 and 30 letters written it reads
    /// 170.
    /// </summary>
    private void RefreshDescriptionLimitText() =>
        _descriptionLimitText.Text = $"{_descriptionInputField.CharacterLimit - _descriptionInputField.LetterCount}";

    private async void DownloadReportReasons(ReportPageArgs args)
    {
        _submitButton.Interactable = false;
        _states.Show(ContentState.Loading);
        var result = await _ravura.GetReportReasons();
        if (result.IsError) Log.Error("Failed to download video report reasons: [Reason]: " + result.ErrorMessage);
        if (!IsShowing(args)) return;

        // A result that is neither success nor error is not logged above, but still ends in the
        // failed state, so loading does not stay on the screen.
        _states.Show(result.IsSuccess ? ContentState.Content : ContentState.Failed);
        if (!result.IsSuccess) return;

        _videoReportReasons = [.. result.Models!];
        _reasonDropdown.Options = [.. _videoReportReasons.Select(reason => _reportReasonLocalization.GetLocalized(reason.Name))];
        // Clears the choice without running the handler; the button is still disabled from the
        // start of the download and waits for the user to choose.
        _reasonDropdown.SetValueWithoutNotify(-1);
    }

    private async Task Submit()
    {
        // Kept before the await, so that the check afterwards is about the page that sent this
        // report.
        var args = OpenPageArgs;
        var reason = _videoReportReasons[_reasonDropdown.Value];
        var result = await _ravura.Report(args.Video.Id, new ReportData { Message = _descriptionInputField.Text, ReasonId = reason.Id });
        if (result.IsError)
        {
            Log.Error("Failed to send report. [Reason]: " + result.ErrorMessage);
            _snackBarHelper.ShowVideoFailure(result, _localization.ReportVideoFailedSnackbarMessage);
        }

        if (!result.IsSuccess) return;

        // Moving back is right only while the reported video's page is still shown. Otherwise it
        // would take the user off another page, so a snack bar brings the news.
        if (IsShowing(args)) OnReportSuccess();
        else _snackBarHelper.ShowSuccessSnackBar(_localization.ReportVideoSuccessPopupDescription);
    }

    private void OnReportSuccess()
    {
        Manager.MoveBack();
        _popupManagerHelper.ShowAlertPopup(
            _localization.ReportVideoSuccessPopupDescription,
            _localization.ReportVideoSuccessPopupTitle,
            _localization.ReportVideoSuccessPopupConfrimButton);
    }
}
