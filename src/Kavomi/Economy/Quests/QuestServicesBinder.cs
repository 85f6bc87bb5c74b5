/*
 * Registers the quest manager, the feed entrance, the redirections and the tip services with the
 * container.
 */
using Engine.Files;
using Modules.QuestManaging;
using Modules.QuestManaging.Redirections;
using TipsManagment;
using UIManaging.Pages.Feed.Core;

namespace Installers;

internal sealed class QuestServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<QuestManager>();
        container.Bind<FeedEntrance>();
        container.Bind<IQuestRedirectionDictionary, QuestRedirectionDictionary>();
        // Binds each class found for IQuestRedirection, so a new redirection needs no line of its
        // own here.
        foreach (var redirection in AppClasses.Of<IQuestRedirection>()) container.Bind(redirection);

        container.BindInstance(Resources.Load<TutorialConfig>("TutorialConfig")!);
        container.Bind<TipManager>();
    }
}
