/*
 * Lets the user choose a reason, add a text and send a report about a chat message. OnConfigure
 * empties the form and fetches the reasons, OnCreated ties the report button to the dropdown, and
 * Report sends what was chosen. The dropdown works with positions, so _reasons keeps the models in
 * the same order as the options.
 */
using Extensions;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Localization;
using UIManaging.Pages.ReportPage;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Reports a message, for one of the server's reasons.</summary>
public sealed class ReportMessagePopup : BasePopup<ReportMessagePopupConfiguration>
{
    /// <summary>Means the whole chat, which has a button of its own.</summary>
    internal const long CONVERSATION_REASON = 1;

    [Expected] private RichTextDropdown _reasonDropdown = null!;
    [Expected] private InputField _inputField = null!;
    [Expected] private Button _reportButton = null!;

    [Inject] private IChatRavura _ravura = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;
    [Inject] private VideoReportReasonMapping _reasonTexts = null!;

    private readonly LatestAttempt _loading = new();
    /// <summary>
    /// Indexed by the dropdown's value. If the server sends the ids 1, 2 and 3, it holds 2 and 3,
    /// so option 0 is reported as reason 2.
    /// </summary>
    private ReportReason[] _reasons = [];

    public void ReportAction() => _reportButton.Run(Report);

    protected override void OnCreated() => _reasonDropdown.OnValueChanged += index => _reportButton.Interactable = index >= 0;

    protected override async void OnConfigure(ReportMessagePopupConfiguration configuration)
    {
        // -1 means that nothing is chosen. This call raises no change, so the button is disabled
        // separately below.
        _reasonDropdown.SetValueWithoutNotify(-1);
        _reasonDropdown.Options = [];
        _inputField.Text = "";
        _reportButton.Interactable = false;
        var token = _loading.Begin();
        var result = await _ravura.GetMessageReportReasons(token);
        // OnHidden cancels the token, so a late answer neither fills nor hides a popup that was
        // closed meanwhile.
        if (token.IsCancellationRequested || result.IsRequestCanceled) return;

        if (result.IsSuccess)
        {
            _reasons = [.. result.Models.Where(reason => reason.Id != CONVERSATION_REASON)];
            _reasonDropdown.Options = [.. _reasons.Select(reason => _reasonTexts.GetLocalized(reason.Name))];
            return;
        }

        Log.Error(result.ErrorMessage ?? "Failed to fetch the reasons for a report.");
        Hide();
        _snackBarHelper.ShowFailSnackBar(_localization.RequestFailedSnackbarMessage);
    }

    protected override void OnHidden() => _loading.Cancel();

    private async Task Report()
    {
        var configuration = Config!;
        var result = await _ravura.ReportMessage(configuration.ChatId, new ReportMessageModel
        {
            ChatMessageId = configuration.MessageId,
            ReasonId = _reasons[_reasonDropdown.Value].Id,
            ReportText = string.IsNullOrWhiteSpace(_inputField.Text) ? null : _inputField.Text,
        });
        _snackBarHelper.ShowIfFailed(result, "Failed to report a message: ", _localization.RequestFailedSnackbarMessage);
        if (!result.IsSuccess) return;

        // The report has gone through even if the popup was closed or reused meanwhile; then it is
        // left alone, and the confirmation still appears.
        if (IsShowing(configuration)) Hide();
        _popupManagerHelper.ShowMessageReportedPopup();
    }
}
