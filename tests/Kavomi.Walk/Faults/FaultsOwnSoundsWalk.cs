/*
 * Uploads a sound from the editor's music page and gives it a name. OpenUploads finds the way to
 * the list of uploads from wherever the user is, and both deeds prepare with it. What came of them
 * is counted through a second device signed in to the same account, by the number of sounds or by
 * how many bear the current name.
 */
using Engine.Files;
using Navigation.Args;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Walk;

/// <summary>Brings in sounds for a new video, and names them.</summary>
internal sealed class FaultsOwnSoundsWalk : FaultSearch
{
    private const int ALL = 200;
    private const string UPLOADED = "Your sound is uploaded!";

    private int _names;

    /// <summary>
    /// Worked out anew at each reading, so typing, checking and counting agree until _names
    /// changes. The first name used is "Jingle 1".
    /// </summary>
    private string Name => $"Jingle {_names}";

    /// <summary>The stage has to load first.</summary>
    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override bool Concerns(string kind) => !kind.Contains("Cdn");

    protected override Deed[] PlanDeeds(User user)
    {
        var (editor, server) = (new EditorUser(user), OpenOtherDevice(user, "sunny"));
        return
        [
            new Deed("upload a sound", Upload, () => user.Sees(UPLOADED)) { Prepare = OpenUploads, Count = () => ReadAll().Length },
            new Deed("name it", Rename, () => !user.Sees(Target.Of<SoundSettingsView>()) && user.Sees(Name))
            {
                Prepare = () =>
                {
                    OpenUploads();
                    // Naming needs a sound to name, so one is uploaded if the account has none.
                    if (ReadAll().Length == 0) Upload();
                    user.WaitFor<UserSoundItem>();
                    // A name not used before makes the count start at 0 and reach 1.
                    _names++;
                },
                Count = () => ReadAll().Count(sound => sound.Name == Name),
            },
        ];

        Ravura.Models.ClientServer.Assets.UserSoundFullInfo[] ReadAll() => user.Await(server.GetUserSoundsAsync(ALL, 0)).Models!;

        void OpenUploads()
        {
            // The message of an earlier upload would pass for the success of the next one.
            user.WaitUntilGone(UPLOADED);
            if (user.Sees("Upload new sound")) return;

            if (!user.Pages!.IsCurrentPage(PageId.LevelEditor))
            {
                new RandomUser(user).ReturnToFeed();
                editor.Open();
            }

            if (!user.Sees(Target.Of<MusicSelectionPage>())) user.Tap(Target.Of<SongSelectedPreviewManager>());
            user.Tap("Uploads");
            user.WaitFor("Upload new sound");
        }

        void Upload()
        {
            // The answer has to be laid ready first, since the tap is what asks for a file.
            user.AnswerNextPicker(ContentFolder.PathOf("files/Song/1/MainFile.ogg"));
            user.Tap("Upload new sound");
        }

        void Rename()
        {
            // Settings that are still open hold the name typed before, so only saving is left to
            // do.
            if (!user.Sees(Target.Of<SoundSettingsView>()))
            {
                user.Tap(Target.Named("Rename").Inside(Target.Of<UserSoundItem>().At(0)));
                user.Type(Name);
            }

            user.Tap("Save");
        }
    }
}
