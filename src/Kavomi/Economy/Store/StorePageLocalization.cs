/*
 * Supplies the texts that the store, the code popup and the creator view show.
 */
namespace UIManaging.Localization;

public sealed class StorePageLocalization : LocalizedTexts
{
    public string PremiumPassTimeLeft => Text();
    public string PremiumPassMoreRewards => Text();
    public string ExchangeFailedMessage => Text();
    public string SupportCreatorHeader => Text();
    public string SupportCreatorErrorMessage => Text();
    public string SupportCreatorSuccessMessage => Text();
    /// <summary>
    /// A format string: SupportCreatorPopup passes the creator's nickname as argument 0, so a stray
    /// brace in the text would throw.
    /// </summary>
    public string SupportCreatorDefaultSupportMessage => Text();
    public string CancelSupportTitle => Text();
    public string CancelSupportDescription => Text();
    public string CancelSupportConfirm => Text();
    public string CancelSupportCancel => Text();
    public string CancelSupportFailedMessage => Text();
}
