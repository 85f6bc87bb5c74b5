/*
 * Supplies the gallery with sample configurations for popups about seasons, the premium pass,
 * levels, the store, quests and creator support. Callbacks are empty or left unset, so the samples
 * trigger no real flow of their own.
 */
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.SupportCreatorPage;
using UIManaging.Popups.Store.SeasonPassProposal;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.PopupSystem.Popups.Quests;

namespace Kavomi.Gallery;

internal sealed class SeasonGallerySamples : IGallerySamples
{
    /// <summary>
    /// Each call builds new configurations, so nothing set on one sample carries over to the next
    /// call.
    /// </summary>
    public IEnumerable<PopupConfiguration> CreatePopups() =>
    [
        new SeasonPopupConfiguration { ExploreSeason = () => { } },
        new SeasonInfoPopupConfiguration(),
        new PremiumPassPopupConfiguration(),
        new PremiumPassPurchasedPopupConfiguration(),
        new CreationNewLevelLockedPopupConfig(2),
        new CreationNewLevelUnLockedPopupConfig(null),
        new StorePopupConfiguration(),
        new InformationPopupConfiguration { PopupType = PopupType.SupportCreator },
        new SupportCreatorSuccessPopupConfiguration { Title = "Thank you!", Description = "You now support kikoandsol." },
        new QuestPopupConfiguration(),
    ];
}
