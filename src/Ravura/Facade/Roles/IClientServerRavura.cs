using Ravura.ClientServer;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Gamification.Reward;
using Ravura.Results;

namespace Ravura;

/// <summary>What a video is made of: the catalogue of creation assets.</summary>
public interface IClientServerRavura :
    ISetLocationService,
    IBodyAnimationService,
    IVfxService,
    ICameraFilterService,
    ICountryService,
    IRandomAssetsService,
    IEmotionService,
    ICharacterRavura,
    ILevelRavura,
    IWardrobeRavura,
    IEditorSettingsRavura,
    ITasksRavura,
    ISeasonRavura,
    IInAppPurchasesRavura,
    IRewardsRavura,
    IMusicRavura,
    ILocalizationRavura,
    IInvitationRavura,
    IRecommendationsRavura,
    ISocialActionsRavura,
    IAgeControlRavura;

public interface IEditorSettingsRavura : IEditorSettingsService;

/// <summary>Characters of the user and of others.</summary>
public interface ICharacterRavura : ICharacterService;

/// <summary>For the machines that build the looks of characters beforehand.</summary>
public interface ICharacterBakingRavura : ICharacterBakingService;

/// <summary>Wardrobe items, and the outfits made of them.</summary>
public interface IWardrobeRavura : IWardrobeService, IOutfitService
{
    /// <summary>The item that a reward holds, as it fits this gender.</summary>
    Task<Result<WardrobeFullInfo>> GetRewardWardrobe(IRewardModel reward, long genderId, CancellationToken token = default);
}
