/*
 * Works out which quest group is current and how far its quests have come, and claims group
 * rewards. Groups come from the metadata, progress and claims from the local user's data. The
 * current group is computed on first use and cached, so code that changes those facts has to clear
 * the cache before it raises an event. UpdateQuestData reloads the user and raises
 * QuestDataUpdated; ClaimReward asks the server, notes the claim locally and raises RewardClaimed.
 */
using Common;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.QuestManaging.Redirections;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.UserActivity;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.SnackBarSystem;

namespace Modules.QuestManaging;

public sealed class QuestManager(
    LocalUserDataHolder localUser, IMetadataProvider metadata, ISeasonProvider seasons, IRewardsRavura ravura,
    IQuestRedirectionDictionary redirections, SnackBarHelper snackBarHelper, SeasonPageLocalization texts,
    AmplitudeManager amplitudeManager)
    : IQuestManager, IUserDataOwner
{
    private const long SEASON_LIKES_QUEST_ID = 7;
    private const long SEASON_REWARDS_QUEST_ID = 8;

    /// <summary>The user's data, if they were on their way during a claim, do not know of it.</summary>
    private HashSet<long> _claimedGroups = [];

    /// <summary>
    /// Null means not computed since the last refresh, claim or change of user.
    /// </summary>
    private UserQuestGroup? _userQuestGroup;
    /// <summary>
    /// Set while a claim is on its way, so that a second tap for the same group does nothing.
    /// </summary>
    private long? _groupBeingClaimed;

    public event Action? QuestDataUpdated;

    public event Action<OnboardingReward>? RewardClaimed;

    public int TotalQuestGroupsAmount => Groups.Count;

    /// <summary>
    /// Counts the unbroken run of claimed groups from the start: with the first 2 of 5 claimed it
    /// gives 3, with all 5 claimed 6.
    /// </summary>
    public int CurrentQuestGroupNumber => Groups.TakeWhile(IsClaimed).Count() + 1;

    public int QuestsRemainingInCurrentGroup =>
        UserQuestGroup.QuestProgress.Values.Count(quest => quest.CurrentProgress < quest.ToComplete);

    public UserQuestGroup UserQuestGroup => _userQuestGroup ??= FindCurrentGroup();

    public bool IsUpdating { get; private set; }

    /// <summary>
    /// TrueForAll holds for an empty list, so this is also true while there is no metadata.
    /// </summary>
    public bool IsComplete => Groups.TrueForAll(IsClaimed);

    private List<OnboardingQuestGroup> Groups => metadata.MetadataStartPack?.OnboardingQuests ?? [];

    private List<OnboardingQuestProgress> Records => localUser.LevelingProgress?.OnboardingQuestCompletion ?? [];

    public async Task UpdateQuestData()
    {
        IsUpdating = true;
        try
        {
            await localUser.RefreshUserInfoAsync();
        }
        finally
        {
            (_userQuestGroup, IsUpdating) = (null, false);
        }

        // Reached only if the refresh succeeded, since an exception leaves after the finally
        // block. The cache is cleared and IsUpdating is false by now, so listeners read the new
        // state.
        QuestDataUpdated?.Invoke();
    }

    public void GoToQuestTarget(string questType)
    {
        // A type outside the current group counts as active, because IsActive defaults to true,
        // and so still reaches the redirections.
        if (!UserQuestGroup.IsActive(questType)) snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("QUEST_BETWEEN_SEASONS"));
        else if (redirections.TryGetValue(questType, out var redirection)) redirection.Redirect();
        else Log.Error("Failed to find quest redirection for quest " + questType);
    }

    /// <summary>
    /// The caller gets control back at the first await and cannot wait for the end; the outcome
    /// shows through RewardClaimed or a snack bar.
    /// </summary>
    public async void ClaimReward(long questGroupId)
    {
        // An unknown group, a missing list and an empty list all fail this pattern. Of several
        // rewards only the first is claimed.
        if (Groups.Find(group => group.Id == questGroupId)?.Rewards is not [var reward, ..])
        {
            Log.Error($"Quest group not found or reward absent for quest group {questGroupId}");
            return;
        }

        if (_groupBeingClaimed == questGroupId || _claimedGroups.Contains(questGroupId)) return;

        _groupBeingClaimed = questGroupId;
        // Holds on to the set of the user who claims. ClearUserData replaces the set instead of
        // emptying it, so a late answer is noted in the old set and does not mark the group as
        // claimed for the next user.
        var claimed = _claimedGroups;
        var result = await ravura.ClaimOnboardingReward(reward.Id);
        // The request goes by reward id, but the user's progress lists group ids, hence the search
        // for questGroupId.
        var isPaid = await localUser.IsPaid(result, progress => progress.OnboardingRewardClaimed?.Contains(questGroupId) is true);
        // Cleared before the outcome is judged, so that a failed claim can be tried again.
        _groupBeingClaimed = null;
        if (!isPaid)
        {
            snackBarHelper.ShowIfUnpaid(result, "Error receiving quest rewards, reason: ", texts.ClaimFailedMessage);

            // Another device may have claimed it.
            if (result.IsError) await UpdateQuestData();
            return;
        }

        claimed.Add(questGroupId);
        // Must precede the event, as its listeners read the next group at once.
        _userQuestGroup = null;
        RewardClaimed?.Invoke(reward);
    }

    /// <summary>
    /// Looks at progress records, not at the quests themselves, so a type without a record passes.
    /// </summary>
    public bool IsQuestCompleted(string questType) => Records.TrueForAll(record => record.QuestType != questType || record.IsCompleted);

    public async void ShowQuestLikesSnackBar()
    {
        if (!amplitudeManager.IsOnboardingQuestsFeatureEnabled()) return;
        // Tests the data from before the refresh, so the like that completes the quest still gets
        // its message: with 9 of 10 known, the tenth passes this check.
        if (FindRecord(Constants.Quests.LIKE_VIDEOS_QUEST_ID) is { } likes && likes.CurrentProgress >= likes.ToComplete) return;

        await UpdateQuestData();
        snackBarHelper.ShowOnboardingSeasonLikesSnackBar();
    }

    void IUserDataOwner.ClearUserData()
    {
        // An answer that is still to come belongs to the former user.
        (_userQuestGroup, _groupBeingClaimed, _claimedGroups) = (null, null, []);
    }

    private bool IsClaimed(OnboardingQuestGroup group) =>
        _claimedGroups.Contains(group.Id) || localUser.LevelingProgress?.OnboardingRewardClaimed?.Contains(group.Id) is true;

    private OnboardingQuestProgress? FindRecord(long questId) => Records.Find(record => record.OnboardingQuestId == questId);

    /// <summary>
    /// Just the two season quests need a running season; any other id is available.
    /// </summary>
    private bool CheckQuestAvailability(long questId) =>
        questId is not (SEASON_LIKES_QUEST_ID or SEASON_REWARDS_QUEST_ID) || seasons.CurrentSeason is not null;

    private UserQuestGroup FindCurrentGroup()
    {
        // When all are claimed the last group stays current; with no groups at all the group is
        // null and both dictionaries are empty.
        var group = Groups.Find(group => !IsClaimed(group)) ?? Groups.LastOrDefault();
        var quests = group?.Quests ?? [];
        // ToDictionary throws on a repeated key, so types and ids must be unique within a group. A
        // quest without a record gets a new one whose target is its QuestParameter, or 1 if it has
        // none.
        return new UserQuestGroup(
            group,
            quests.ToDictionary(quest => quest.QuestType, quest => CheckQuestAvailability(quest.Id)),
            quests.ToDictionary(quest => quest.Id, quest => FindRecord(quest.Id) ?? new() { ToComplete = quest.QuestParameter ?? 1 }));
    }
}
