/*
 * Plans the deeds around a video message: opening its editor, choosing an emotion or a background,
 * painting one, and sending the result to a friend. The editor deeds compare an id read in Prepare
 * with the one found afterwards, or look for a photo. The sending deeds are built by Send, with
 * different preparations, and share SendToFriend, which goes on from whichever step the app has
 * reached. Their success is a notice caught while the app runs, and the messages in the chat are
 * counted on the server.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.VideoMessage;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Somebody makes a video message, and sends one to a friend.</summary>
internal sealed class FaultsMessageWalk : FaultSearch
{
    /// <summary>
    /// The chat in which CountVideos looks for what was sent to "robin".
    /// </summary>
    private const long CHAT = 201;

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    /// <summary>When the chat can't be found, the inbox opens instead.</summary>
    protected override bool Concerns(string kind) => !kind.Contains("chat/private");

    protected override Deed[] PlanDeeds(User user)
    {
        var (publish, server, robin) = (new PublishUser(user), user.Get<IRavura>(), new Friend(user));
        var film = PublishUser.MakeFilm(Path.Combine(DataFolder, "film.mp4"), seconds: 1, size: "64x64");
        // The first holds the id of an animation or of a background, whichever the running deed's
        // Prepare read last. The second stays true once the notice was seen, until a preparation
        // clears it.
        var (before, wasSent) = (0L, false);
        user.Stepped += () => wasSent |= user.Sees("Video message sent"); // which it says for a moment only
        return
        [
            new Deed("open the message editor", Open, IsOpen) { Prepare = OpenCreatePage },
            new Deed("choose an emotion", () => user.Tap<EmojiUIItem>(item => item.Emotion?.EmojiCode == "😂"),
                () => IsOpen() && FindMove() != before)
            {
                Prepare = () =>
                {
                    // The editor must have finished loading before the id is read, as the check
                    // asks for a different one.
                    OpenEditor();
                    before = FindMove();
                },
            },
            new Deed("choose a background", ChooseBackground, () => IsOpen() && FindBackground() != before)
            {
                Prepare = () =>
                {
                    // Here 0 stands for no background, so the first picture with another id
                    // already counts as a change.
                    OpenEditor();
                    before = FindBackground();
                },
            },
            new Deed("paint a background", Paint,
                () => IsOpen() && user.Get<ILevelManager>().GetRequiredTargetEvent().GetPhoto() is not null)
            {
                Prepare = OpenEditor,
            },
            new Deed("go on to publishing", () => user.Tap(Target.Named("Share")), () => user.Pages!.IsCurrentPage(PageId.PublishPage))
            {
                Prepare = OpenEditor,
            },
            Send("send a video", ChooseFilm),
            Send("send a message", MakeMessage) with { IsFoundAgain = () => false },
            Send("send a message to whom one has chosen", ChooseReceiver) with { Times = 0, Meanwhile = [robin.Blocks, robin.DeletesAccount] },
        ];

        // The preparation is used twice: as Prepare, and within the action for an attempt that
        // finds itself back at the beginning.
        Deed Send(string name, Action prepare) => new(name, () => SendToFriend(prepare), () => wasSent)
        {
            Prepare = prepare,
            Count = CountVideos,
            Times = 2, // more of them push the older messages out of the chat
        };

        void OpenCreatePage()
        {
            new RandomUser(user).ReturnToFeed();
            user.Tap<NavBarCreateButton>();
        }

        void Open()
        {
            user.Tap<CreateNewVideoMessageButton>();
            user.Tap("Use");
        }

        // The page alone isn't enough: assets must have loaded and "Share" must show. The choosing
        // deeds ask for this again, since a choice loads assets too.
        bool IsOpen() => user.IsAt(PageId.VideoMessage)
            && !user.Get<ILevelManager>().IsLoadingAssets() && user.Sees(Target.Named("Share"));

        void OpenEditor()
        {
            OpenCreatePage();
            Open();
            user.WaitUntil(IsOpen, "the editor");
        }

        // Needs a character with a body animation in the current event, so it is called just when
        // the editor is open.
        long FindMove() => user.Get<ILevelManager>().GetRequiredTargetEvent().GetFirstCharacterController()!.GetBodyAnimation()!.Id;

        long FindBackground() => user.Get<ILevelManager>().GetRequiredTargetEvent().GetKavomiBackgroundId() ?? 0;

        // Passes over the picture already set, since tapping it would leave the id as it was and
        // the check would fail.
        void ChooseBackground() =>
            user.Tap<BackgroundView>(view => view.Background is SetLocationBackground picture && picture.Id != before);

        void Paint()
        {
            // If the mountain is in sight, the choice of emojis is already open from an earlier
            // attempt.
            if (!user.Sees("🏔")) user.Tap<BackgroundView>(view => view.Background is SetLocationBackgroundSettings { Id: 1 });
            user.Tap("🏔");
            user.Tap("🌙");
            user.Tap("🤪");
        }

        void ChooseFilm()
        {
            OpenEditor();
            publish.PickFile(film);
            publish.FinishDescription();
            user.Tap("Message");
            // Cleared as the last step, so that a notice of the previous message, still showing
            // during the preparation, doesn't count for this one.
            wasSent = false;
        }

        void MakeMessage()
        {
            OpenEditor();
            user.Tap(Target.Named("Share"));
            user.WaitForPage(PageId.PublishPage);
            publish.FinishDescription();
            wasSent = false;
        }

        void ChooseReceiver()
        {
            // Stops with the receiver chosen but not confirmed. SendToFriend then finds "Confirm"
            // and taps just that, so a friend who blocks or deletes his account meanwhile does so
            // after the choice.
            MakeMessage();
            user.Tap(PublishUser.PublishButton);
            publish.ChooseFriend("robin");
        }

        void SendToFriend(Action prepare)
        {
            if (user.Get<IPublishVideoHelper>().IsPublishing) return; // only the chat beside it has failed

            // Looks from the last step backwards: with "Confirm" in sight nothing else is needed,
            // with the publish button the friend is still to be chosen, and with neither the whole
            // preparation runs again.
            if (!user.Sees(Target.Named("Confirm")))
            {
                if (!user.Sees(PublishUser.PublishButton))
                {
                    user.Get<PopupManager>().CloseAllPopups(); // else the way back leads by chance over a video in the chat
                    prepare();
                }

                user.Tap(PublishUser.PublishButton);
                publish.ChooseFriend("robin");
            }

            user.Tap(Target.Named("Confirm"));
        }

        // Messages without a video, such as plain text, are left out of the count.
        int CountVideos() => user.Await(server.GetChatMessages(CHAT, null, 1000, 0)).Models!.Count(message => message.VideoId is not null);
    }
}
