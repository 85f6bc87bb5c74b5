/*
 * Runs three visits in order against a server process that lives until Run ends. The first hands
 * its share link to the second through a local variable and logs out; the second opens with that
 * link and signs up. The third names no user and looks for a licensed track in the editor.
 */
using Common.Backend;
using Engine.Device;
using Modules.DeepLinking;
using Navigation.Args;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Walk;

/// <summary>
/// Uses a server that was started apart, of which the settings name only the address: somebody invites a friend, who signs up, takes a
/// selfie and finds licensed music.
/// </summary>
internal sealed class NamedServerWalk : Walk
{
    protected override void Run()
    {
        using var server = Task.Run(() => LocalServerProcess.StartAsync(
            LocalServerProcess.DefaultProgram, ["--data", Path.Combine(DataFolder, "apart")])).Result;
        // Needs the running server, as its address is known only then, and must come before the
        // visits, which read the content. The copy gets the address without its last slash and
        // with the host written as a name.
        Content = ContentCopy.NameServer(server.Address.TrimEnd('/').Replace("127.0.0.1", "localhost"), Path.Combine(DataFolder, "content"));
        var link = "";
        VisitAs("sunny", user =>
        {
            var invitation = user.Get<InvitationCodeModel>();
            user.WaitUntil(() => invitation.ShareLink is not null, "the link to invite friends with");
            link = invitation.ShareLink!;
            user.Tap("Me");
            user.Tap<UIManaging.Pages.UserProfile.OpenSettingsButton>();
            user.Tap("Log out");
            user.WaitForPage(PageId.OnBoardingPage);
        });
        Visit(user =>
        {
            SignUpWalk.SignUpQuickly(user);
            user.WaitUntil(() => user.Get<IInvitationLinkHandler>().InvitationLinkInfo is not null, "the invitation");
            // Without a process id the launcher has started no server of its own, so the sign-up
            // went to the named one.
            Expect(BackendLauncher.Current.ServerProcessId is null, "no other server than the named one");
            TakeSelfie(user);
        }, link);
        Visit(FindLicensedMusic);
    }

    private static void TakeSelfie(User user)
    {
        // The phone and its camera are put in place before the page for avatars opens, so that it
        // finds them when it offers a selfie.
        user.World.Set<DeviceInfo>(new CharacterWalk.PhoneWithDepthCamera());
        user.World.Set(new MediaDevices([new CharacterWalk.FrontCamera()]));
        user.Pages!.MoveNext(new AvatarCreationArgs());
        user.WaitForPage(PageId.AvatarCreation);
        user.Tap(Target.Named("Selfie"));
        user.WaitForPage(PageId.AvatarSelfie);
        user.WaitFor("Say cheese!");
        user.Tap("OK");
        CharacterWalk.LookIntoCamera(user);
        user.Tap(Target.Named("Capture"));
        user.WaitFor("Hello, you!");
        user.TakePicture("from-selfie");
    }

    private static void FindLicensedMusic(User user)
    {
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
        new EditorUser(user).Open();
        user.Tap(Target.Of<SongSelectedPreviewManager>());
        user.WaitFor<MusicSelectionPage>();
        user.Tap(Target.Named("MusicSearch"));
        user.Type("Marzipan");
        user.PressEnter();
        user.WaitFor<TrackItem>();
        user.TakePicture("licensed-music");
    }
}
