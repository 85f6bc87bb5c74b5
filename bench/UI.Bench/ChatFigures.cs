/*
 * Measures how long a frame takes while a chat scrolls. The constructor clears the gallery's page
 * and puts a copy of the chat template on it. Scroll gives that view a LoadedChat, whose messages
 * are all in memory, and moves the list before each step of the world. The view and the list are
 * shared by all calls of Scroll.
 */
using System.Diagnostics;
using Engine;
using Engine.Documents;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Pages.Chats;

/// <summary>Scrolls through a chat, in the gallery's scene, which has all services and no server.</summary>
internal sealed class ChatFigures
{
    private const int FRAMES = 100;
    private const float STEP = 40;

    private readonly World _world;
    private readonly ChatView _view;
    private readonly MessagesListAdapter _list;

    public ChatFigures(World world)
    {
        _world = world;
        var page = world.Scenes.Load("app/scenes/gallery").Roots[0];
        // What else the page shows is switched off, so that it does not add to the measured
        // frames.
        foreach (var child in page.Transform.Children.ToArray()) child.SceneObject.SetActive(false);
        var chat = world.Get<DocumentStore>().GetTemplate("ChatView").Copy(page.Transform);
        chat.Rect!.Stretch();
        _view = chat.GetComponent<ChatView>()!;
        _list = chat.GetComponentInChildren<MessagesListAdapter>()!;
    }

    /// <summary>Microseconds for each frame, from the newest message upwards.</summary>
    public double Scroll(int count)
    {
        _view.Initialize(new LoadedChat(count));
        // Two steps pass before the size is read and the clock starts, which keeps the first
        // frames of the new chat out of the figure.
        _world.Step();
        _world.Step();
        var end = _list.ScrollSize;
        var start = Stopwatch.GetTimestamp();
        for (var frame = 0; frame < FRAMES; frame++)
        {
            // The first frame is at the very end and the last one 99 * 40 = 3960 above it.
            _list.ScrollPosition = end - frame * STEP;
            _world.Step();
        }

        var elapsed = Stopwatch.GetElapsedTime(start);
        // The figure would mean nothing if no row were visible or the last one still were. The
        // count must therefore be large enough for the scrolling to leave the last message behind.
        if (_list.FirstVisibleIndex < 0 || _list.LastVisibleIndex >= count - 1)
            throw new InvalidOperationException("The chat did not scroll.");
        return elapsed.TotalMicroseconds / FRAMES;
    }

    /// <summary>
    /// A chat that holds all its messages from the start and has no further pages to load.
    /// </summary>
    private sealed class LoadedChat(int count) : IChatModel
    {
        private static readonly string[] TEXTS =
            ["Yes!", "who is up for a trio this week?", "One line is not enough for what happened on the roof last night, so here is the second one."];

        /// <summary>
        /// Only this event is ever raised, by DownloadFirstPage. The others have empty accessors,
        /// so their subscribers are dropped.
        /// </summary>
        public event Action<ChatMessage[]>? NewPagePrepended;
        public event Action<ChatMessage[]> NewPageAppended { add { } remove { } }
        public event Action StartPageLoaded { add { } remove { } }
        public event Action EndPageLoaded { add { } remove { } }
        public event Action PrevPageFailed { add { } remove { } }
        public event Action<ChatMessage> ReplyRequested { add { } remove { } }

        public long ChatId => 1;
        public string ChatName => "";
        public ChatType ChatType => ChatType.Group;
        public bool IsAwaitingData => false;
        public bool IsLeft => false;
        /// <summary>
        /// The newest message comes first, so this needs at least one message.
        /// </summary>
        public long? NewestId => Messages[0].Id;
        public IReadOnlyList<GroupShortInfo> Members => [];

        /// <summary>
        /// Ids fall while the index rises: a count of 3 gives 3, 2, 1. Senders and texts take turns
        /// by index, so neighbouring messages differ in both.
        /// </summary>
        public IReadOnlyList<ChatMessage> Messages { get; } =
        [
            .. Enumerable.Range(0, count).Select(id => new ChatMessage
            {
                Id = count - id,
                MessageTypeId = (long)MessageType.User,
                Group = new GroupShortInfo { Id = id % 3, Nickname = "robin" },
                Text = TEXTS[id % TEXTS.Length],
            }),
        ];

        public void DownloadFirstPage() => NewPagePrepended?.Invoke([.. Messages]);

        /// <summary>
        /// The answer is a finished task, so no waiting for data falls into the measured frames.
        /// </summary>
        public Task<bool> DownloadPrevPage() => Task.FromResult(false);

        public Task<bool> DownloadNextPage() => Task.FromResult(false);

        public void Reply(ChatMessage message)
        {
        }
    }
}
