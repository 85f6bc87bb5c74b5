/*
 * Opens the photo studio from the user's profile, takes a photo and makes it the profile photo.
 * TakePhoto goes through OpenProfile and OpenStudio and presses the shutter, so the second deed
 * has only the choice of the photo left to do. Success is judged by the page shown and by a new
 * version of the character's picture on the server.
 */
using Navigation.Args;
using Ravura.Models.Common;
using System.Text.RegularExpressions;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Takes photos of the main character for the user's profile.</summary>
internal sealed partial class FaultsPhotoWalk : FaultSearch
{
    /// <summary>By their versions.</summary>
    private readonly HashSet<string> _photos = [];

    private User _user = null!;

    /// <summary>
    /// The last part matches only at the end: "api/me" fits it, "api/me/x" does not.
    /// </summary>
    [GeneratedRegex("haracter|Template|SetLocation|Animation|api/File/|uploads|api/me$")]
    private static partial Regex Own { get; }

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override bool Concerns(string kind) => Own.IsMatch(kind) && !kind.Contains("Thumbnail");

    protected override Deed[] PlanDeeds(User user)
    {
        _user = user;
        return
        [
            new Deed("open the photo studio", OpenStudio, IsStudioReady) { Prepare = OpenProfile },
            new Deed("use a photo", () => user.Tap("Use as profile photo"), () => user.IsAt(PageId.UserProfile))
            {
                Prepare = TakePhoto,
                Count = CountPhotos,
            },
        ];
    }

    /// <summary>
    /// The page alone is not enough: the loading overlay must be gone and the shutter in sight
    /// before a photo can be taken.
    /// </summary>
    private bool IsStudioReady() =>
        _user.IsAt(PageId.ProfilePhotoEditor) && !_user.Get<PopupManagerHelper>().IsLoadingOverlayShowing && _user.Sees(Target.Named("Shot"));

    private void OpenProfile()
    {
        new RandomUser(_user).ReturnToFeed();
        _user.Tap("Me");
        _user.WaitForPage(PageId.UserProfile);
        _user.WaitForData();
    }

    private void OpenStudio()
    {
        // Away from the profile the first tap is left out, and only the option to take a photo is
        // tapped.
        if (_user.IsAt(PageId.UserProfile)) _user.Tap(Target.Named("Photo"));
        _user.Tap("Take a new photo");
    }

    private void TakePhoto()
    {
        OpenProfile();
        OpenStudio();
        _user.WaitUntil(IsStudioReady, "the studio");
        _user.WaitForData();
        _user.Tap(Target.Named("Shot"));
        _user.WaitFor("Use as profile photo");
    }

    private int CountPhotos()
    {
        var ravura = _user.Get<IRavura>();
        var main = _user.Await(ravura.GetCurrentUserInfo()).Profile.MainCharacterId!.Value;
        var files = _user.Await(ravura.GetCharacter(main)).Model.Files;
        // The set remembers each version met so far, so the count grows only when the picture has
        // changed: versions a, a, b give 1, 1, 2. It must therefore be called before the change as
        // well as after it.
        _photos.Add(files.First(file => file.Resolution == Resolution._128x128).Version!);
        return _photos.Count;
    }
}
