/*
 * Decides when to ask for the notification permission and carries out the answer. Initialize
 * listens for displayed pages and hidden popups; the first feed page and the first hidden
 * PublishSuccess popup each lead once to RequestPermissionsIfNeeded. That stops if the permission
 * is there or the date in the preferences is too recent, and otherwise queues a popup. Only a yes
 * there reaches RequestPermission, which asks the system or opens its settings.
 */
using System.Globalization;
using Common;
using Common.Permissions;
using Engine.Files;
using Modules.Amplitude;
using Navigation.Args;
using Navigation.Core;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Modules.Notifications;

/// <summary>Asks whether the phone may show notifications: in the feed and after the first published video, at most once a week.</summary>
public sealed class NotificationsPermissionHandler(
    IPermissionsHelper permissionsHelper, PopupManager popupManager, PageManager pageManager, AmplitudeManager amplitudeManager)
    : IStartable, IDisposable
{
    /// <summary>Holds when the question was last shown.</summary>
    public const string PREF_KEY = AppIdentity.IDENTIFIER + ".NotificationsPermissionPopupShownDate";

    private static readonly TimeSpan REQUEST_DELAY = TimeSpan.FromDays(7);

    public void Initialize()
    {
        pageManager.PageDisplayed += OnPageDisplayed;
        popupManager.PopupHidden += OnPopupHidden;
    }

    public void Dispose()
    {
        popupManager.PopupHidden -= OnPopupHidden;
        pageManager.PageDisplayed -= OnPageDisplayed;
    }

    public void RequestPermissionsIfNeeded()
    {
        if (permissionsHelper.HasPermission(PermissionTarget.Notifications)) return;

        // Chosen before the date is checked, because that check writes the key. The other way
        // round, the key would always be there and the large popup would never appear.
        var type = Preferences.Current.Has(PREF_KEY) ? PopupType.NotificationsPermissionSmall : PopupType.NotificationsPermissionLarge;
        if (WerePermissionsRequestedRecently()) return;

        popupManager.PushPopupToQueue(new DialogPopupConfiguration { PopupType = type, OnYes = RequestPermission });
    }

    /// <summary>
    /// Not only a question: when it answers false it also stores the present time, so call it only
    /// when the popup will follow. After three days it gives true; after exactly seven it gives
    /// false and the week starts anew. A missing or unreadable date counts as not asked.
    /// </summary>
    private static bool WerePermissionsRequestedRecently()
    {
        var isKnown = DateTime.TryParse(
            Preferences.Current.GetString(PREF_KEY), CultureInfo.InvariantCulture,
            DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal,
            out var shown);
        if (isKnown && Time.UtcNow - shown < REQUEST_DELAY) return true;

        // Written in UTC and in the invariant culture, as the parsing above expects, so a change
        // of language or time zone does not shift the date.
        Preferences.Current.Set(PREF_KEY, Time.UtcNow.ToString(CultureInfo.InvariantCulture));
        return false;
    }

    private void OnPageDisplayed(PageData page)
    {
        if (page.PageId is not (PageId.Feed or PageId.GamifiedFeed)) return;

        // Unsubscribes at the first feed page, so later ones do not ask again. Dispose may still
        // remove the handler, since removing an absent one does nothing.
        pageManager.PageDisplayed -= OnPageDisplayed;
        RequestPermissionsIfNeeded();
    }

    private void OnPopupHidden(PopupType type)
    {
        if (type != PopupType.PublishSuccess) return;

        popupManager.PopupHidden -= OnPopupHidden;
        RequestPermissionsIfNeeded();
    }

    /// <summary>Whoever has said no before is led to where the answer can be changed.</summary>
    private void RequestPermission()
    {
        switch (permissionsHelper.GetPermissionState(PermissionTarget.Notifications))
        {
            case PermissionStatus.Authorized:
                return;
            case PermissionStatus.Denied:
                permissionsHelper.OpenNativeAppPermissionMenu();
                return;
        }

        // Reached only when the system is really asked, so neither event is logged for those who
        // already allow notifications or are sent to the settings.
        amplitudeManager.LogEvent("notification_prompt_tapped");
        permissionsHelper.RequestPermission(PermissionTarget.Notifications, () => ReportChoice(true), _ => ReportChoice(false));
    }

    private void ReportChoice(bool isAccepted) => amplitudeManager.LogEventWithEventProperties(
        "notification_prompt_chosen", new Dictionary<string, object> { ["notification_accepted"] = isAccepted });
}
