/*
 * Fills one row of the notification list. NotificationCellView sets the coloured sign and passes
 * the model to the INotificationItemView beside it, which writes the texts. NotificationItemView
 * has all it needs in the model and writes at once. UserBasedNotificationItemView starts blank and
 * writes its text once the user's profile has come or failed, and subclasses write it again when
 * they have loaded more.
 */
using Common.Hyperlinks;
using Modules.Notifications;
using Ravura.NotificationServer;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Notifications;

/// <summary>Shows one notification in its row.</summary>
public interface INotificationItemView
{
    /// <summary>
    /// Takes the base model, so that the cell can pass on a notification without knowing which
    /// model type the view works with.
    /// </summary>
    void Initialize(NotificationItemModel model);
}

/// <summary>A row for notifications of some kinds. A coloured sign tells the kinds apart at a glance.</summary>
public sealed class NotificationCellView : Component
{
    [Expected] private Image _signGround = null!;
    [Expected] private Icon _sign = null!;

    /// <summary>
    /// The list picks the first cell whose Types contain the notification's type, so a type listed
    /// in two cells goes to the earlier one.
    /// </summary>
    [Optional] public NotificationType[] Types { get; private set; } = [];

    public NotificationItemModel? Model { get; private set; }

    public void Initialize(NotificationItemModel model)
    {
        Model = model;
        var (symbol, color) = SignOf(model.Type);
        (_sign.Symbol, _signGround.Color) = (symbol, Look.Current.GetColor(color));
        // The view must sit on the same scene object as the cell; a row without one fails here.
        GetComponent<INotificationItemView>()!.Initialize(model);
    }

    /// <summary>
    /// Types without an entry get the crew sign, so a new type shows that until it is given its
    /// own.
    /// </summary>
    private static (string Symbol, string Color) SignOf(NotificationType type) => type switch
    {
        NotificationType.NewFollower => ("user-plus-fill", "grape"),
        NotificationType.NewLikeOnVideo => ("heart-fill", "pink"),
        NotificationType.YourVideoRemixed => ("repeat-fill", "violet"),
        NotificationType.NewFriendVideo => ("film-slate-fill", "grape"),
        NotificationType.NewCommentOnVideo or NotificationType.NewCommentOnVideoYouHaveCommented => ("chat-circle-fill", "sky"),
        NotificationType.NewMentionInCommentOnVideo or NotificationType.NewMentionOnVideo => ("at", "sky"),
        NotificationType.YouTaggedOnVideo or NotificationType.NonCharacterTagOnVideo => ("tag-fill", "violet"),
        NotificationType.VideoDeleted => ("trash-fill", "line"),
        NotificationType.VideoRatingCompleted => ("star-fill", "bronze"),
        NotificationType.SeasonQuestAccomplished => ("heart-fill", "pink"),
        NotificationType.InvitationAccepted => ("gift-fill", "grape"),
        NotificationType.BattleResultCompleted => ("trophy-fill", "bronze"),
        _ => ("users-three-fill", "violet"),
    };
}

/// <summary>A notification that does not come from one user.</summary>
public abstract class NotificationItemView<T> : BaseContextDataView<T>, INotificationItemView where T : NotificationItemModel
{
    [Expected] private Label _timeStampText = null!;
    [Expected] private Label _descriptionText = null!;

    [Inject] protected NotificationsLocalization Localization { get; private set; } = null!;

    protected abstract string Description { get; }

    /// <summary>
    /// The cast fails for a model of another type, so a cell's Types may name just those kinds
    /// whose model is a T.
    /// </summary>
    void INotificationItemView.Initialize(NotificationItemModel model) => Initialize((T)model);

    protected override void OnInitialized()
    {
        _descriptionText.Text = Description;
        _timeStampText.Text = ContextData!.TimeStampText;
    }
}

/// <summary>What a user has done. The portrait and the text lead to the user's profile.</summary>
public abstract class UserBasedNotificationItemView<T> : UserTimestampItemView<T>, INotificationItemView where T : NotificationItemModel
{
    [Expected] private Label _descriptionText = null!;
    [Expected] private Button _descriptionTextButton = null!;

    [Inject] protected NotificationsLocalization Localization { get; private set; } = null!;

    /// <summary>Written when the profile has come, or is known not to come.</summary>
    protected abstract string Description { get; }

    /// <summary>The text leads somewhere.</summary>
    protected virtual bool IsTextClickable => UserProfile is not null;

    /// <summary>
    /// Falls back to a general name while there is no profile, so a description can be written
    /// after a failed download too.
    /// </summary>
    protected string UserName => Emphasize(UserProfile?.NickName ?? Localization.UnknownUser);

    void INotificationItemView.Initialize(NotificationItemModel model) => Initialize((T)model);

    /// <summary>
    /// The name is escaped before the bold tags go around it, or tags within a nickname would
    /// format the text.
    /// </summary>
    protected static string Emphasize(string name) => $"<b>{RichTextTags.Escape(name)}</b>";

    /// <summary>
    /// Attached once per view. OnInitialized runs for each notification the row shows and would
    /// pile up handlers.
    /// </summary>
    protected override void OnCreated() => _descriptionTextButton.OnClick += OnDescriptionTextClick;

    protected override void OnInitialized()
    {
        // A reused row must not show the former user's text, or react to a press, while the new
        // profile loads.
        _descriptionText.Text = "";
        _descriptionTextButton.Interactable = false;
        base.OnInitialized();
    }

    protected override void OnUserProfileDownloadSuccess()
    {
        base.OnUserProfileDownloadSuccess();
        SetupDescriptionText();
    }

    /// <summary>
    /// The text then names an unknown user and, unless a subclass decides otherwise, leads nowhere,
    /// as UserProfile is null.
    /// </summary>
    protected override void OnUserProfileDownloadFailed() => SetupDescriptionText();

    /// <summary>
    /// May be called repeatedly. Description and IsTextClickable are evaluated anew each time, so a
    /// subclass calls it after changing what they depend on.
    /// </summary>
    protected void SetupDescriptionText()
    {
        _descriptionText.Text = Description;
        _descriptionTextButton.Interactable = IsTextClickable;
    }

    protected virtual void OnDescriptionTextClick() => PrefetchUser();
}
