/*
 * Carries the permissions a parent sets for a young user, the request that sends them, and the
 * answer on login by parent email. A new set of permissions refuses everything except in-app
 * purchases.
 */
using Ravura.Modules.Serialization;

namespace Ravura.Authorization.Models;

/// <summary>What a parent allows a young user to do.</summary>
public class ParentalConsent
{
    public bool AllowChat { get; set; }
    public bool AllowComments { get; set; }
    public bool AllowVideoDescription { get; set; }
    public bool AllowCaptions { get; set; }
    public bool AudioUploads { get; set; }
    public bool VideoUploads { get; set; }
    public bool ImageUploads { get; set; }
    public bool AccessMicrophone { get; set; }
    public bool AccessCamera { get; set; }
    public bool ShareContacts { get; set; }
    public bool PushNotifications { get; set; }
    public bool AllowCrewCreation { get; set; }
    /// <summary>
    /// Starts as true, unlike the other flags: data without this field leaves the purchase allowed
    /// if the reader runs the constructor.
    /// </summary>
    [ProtoNewField(1)] public bool AllowInAppPurchase { get; set; } = true;
}

public class ConfigureParentalConsentRequest
{
    public ParentalConsent? ParentalConsent { get; set; }
}

public class ParentEmailCheckResponse
{
    public bool isLoginByParentEmailAvailable;
}
