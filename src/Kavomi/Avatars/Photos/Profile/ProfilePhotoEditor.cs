using Common;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Modules.PhotoBooth.Profile;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Template;

namespace Modules.ProfilePhotoEditing;

public interface IProfilePhotoEditor
{
    bool IsReady { get; }

    /// <summary>Fails when the character, the place or the pose cannot be had. <see cref="Cleanup"/> cancels it.</summary>
    Task InitializeAsync(ProfilePhotoType photoType);

    void EnableCamera(bool isOn);

    /// <summary>Waits for the place and the pose that were chosen last.</summary>
    /// <returns>Null when one of them has failed, when the token is cancelled meanwhile, and while there is no camera.</returns>
    Task<Texture?> GetPhotoAsync(CancellationToken token);

    void Cleanup();
}

internal static class PoseExtensions
{
    /// <summary>A pose or place that has just been chosen would set the character in motion, and the photo show another moment.</summary>
    public static void HoldPose(this ILevelPlayer level) => level.Simulate(0, assetsToSimulate: DbModelType.BodyAnimation);
}

/// <summary>Borrows the level editor's machinery: a level of one event, in which the user's character holds a pose.</summary>
public sealed class ProfilePhotoEditor(
    ILevelManager levelManager,
    IClientServerRavura ravura,
    CharacterManager characterManager,
    ICameraSystem cameraSystem,
    ICameraTemplatesManager cameraTemplates,
    VirtualCameraBasedController cameraController,
    IMetadataProvider metadataProvider,
    ITemplateProvider templates) : IProfilePhotoEditor
{
    public const long BODY_ANIMATION_CATEGORY_ID = 6;

    private const string DEFAULT_BODY_ANIMATION_NAME = "Fashion";
    private const int POSES_TO_SEARCH = 10;
    private const long STANDARD_RACE_ID = 1;

    /// <summary>The head moves in the first one, and the camera after it in the second one.</summary>
    private const int FRAMES_TO_FOLLOW = 2;

    private static readonly TimeSpan PATIENCE = TimeSpan.FromMinutes(1);

    private readonly LatestAttempt _loading = new();
    private bool _ownsLevel;

    public bool IsReady { get; private set; }

    public async Task InitializeAsync(ProfilePhotoType photoType)
    {
        var token = _loading.Begin();
        var character = await characterManager.GetSelectedCharacterFullInfo().WaitAsync(token)
            ?? throw new IOException("The character is not available.");
        var pose = await GetDefaultPose().WaitAsync(token);

        // A place that was still on its way would be set up behind the next page.
        _ = await templates.GetTemplateEvent(metadataProvider.DefaultTemplateId).WaitAsync(token)
            ?? throw new IOException("The place is not available.");
        PrepareLevel(character);
        await ApplyTemplate(character, token);

        levelManager.UnloadNotUsedByTargetEventAssets();
        levelManager.PlayEvent(PlayMode.StayOnFirstFrame);
        levelManager.SetFaceTracking(false);
        await Change(done => levelManager.ChangeBodyAnimation(pose, done), token);
        levelManager.HoldPose();

        cameraSystem.Enable(false);
        var race = metadataProvider.MetadataStartPack!.GetRaceByGenderId(character.GenderId);
        cameraController.Follow(levelManager.GetCurrentCharactersAssets().First(), photoType, isSmall: race?.Id != STANDARD_RACE_ID);
        IsReady = true;
    }

    public void EnableCamera(bool isOn) => levelManager.GetActiveCamera()?.Enabled = isOn;

    public async Task<Texture?> GetPhotoAsync(CancellationToken token)
    {
        if (!levelManager.ShowsChoices())
        {
            if (!await levelManager.WaitForChoices(token)) return null;

            for (var frame = 0; frame < FRAMES_TO_FOLLOW; frame++) await Task.Yield();
        }

        if (token.IsCancellationRequested || levelManager.GetActiveCamera() is not { } camera) return null;

        return await ProfilePhotoBooth.GetPhotoAsync(camera, cameraController.Preset.Size);
    }

    public void Cleanup()
    {
        _loading.Cancel();
        if (!_ownsLevel) return;

        (IsReady, _ownsLevel) = (false, false);
        cameraController.LetGo();
        levelManager.CancelLoadingCurrentAssets();
        levelManager.StopCurrentPlayMode();
        levelManager.CleanUp();
        levelManager.ClearTempFiles();
        levelManager.UnloadAllAssets();
    }

    private async Task<BodyAnimationInfo> GetDefaultPose()
    {
        var result = await ravura.GetBodyAnimationListAsync(null, POSES_TO_SEARCH, POSES_TO_SEARCH, raceId: 0, DEFAULT_BODY_ANIMATION_NAME);
        return result.Models?.FirstOrDefault(pose => pose.Name == DEFAULT_BODY_ANIMATION_NAME)
            ?? throw new IOException("Failed to load body animation. Reason:" + result.ErrorMessage);
    }

    private void PrepareLevel(CharacterFullInfo character)
    {
        var startPack = metadataProvider.MetadataStartPack!;
        var moves = startPack.CameraCategories.SelectMany(category => category.CameraAnimationTemplates).ToArray();
        _ownsLevel = true;
        levelManager.AllowReducingCharactersQuality = DeviceInformationHelper.IsLowEndDevice();
        levelManager.Initialize(startPack);
        levelManager.CurrentLevel = levelManager.CreateLevelInstance();
        cameraTemplates.SetupCameraAnimationTemplates(moves, moves[0].Id);
        cameraSystem.Initialize();
        levelManager.SetupCameraFocusAnimationCurve(character.GenderId);
    }

    private async Task ApplyTemplate(CharacterFullInfo character, CancellationToken token)
    {
        Action? applied = null;
        try
        {
            await Change(done =>
            {
                levelManager.TemplateApplyingCompleted += applied = done;
                levelManager.CreateFreshEventBasedOnTemplate(new TemplateInfo { Id = metadataProvider.DefaultTemplateId }, [character]);
            }, token);
        }
        finally
        {
            levelManager.TemplateApplyingCompleted -= applied;
        }
    }

    /// <summary>A change that fails never calls back.</summary>
    private async Task Change(Action<Action> begin, CancellationToken token)
    {
        var ended = new TaskCompletionSource();
        levelManager.AssetUpdateFailed += Fail;
        try
        {
            begin(() => ended.TrySetResult());
            await ended.Task.WaitAsync(PATIENCE, token);
        }
        finally
        {
            levelManager.AssetUpdateFailed -= Fail;
        }

        void Fail(DbModelType type) => ended.TrySetException(new IOException($"No {type} could be loaded."));
    }
}
