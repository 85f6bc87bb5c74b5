using Engine.Injection;
using Modules.UserScenarios.Common;

namespace Installers;

/// <summary>Finds the flows with their states and transitions by what their classes are, so that none has to be listed.</summary>
internal static class UserScenarioBinder
{
    private static readonly Type[] CLASSES = [.. typeof(IScenario).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false })];

    public static void BindUserScenarioManaging(Container container)
    {
        container.Bind<ScenarioManager>();
        container.Bind<StateMachine>();
        foreach (var scenario in CLASSES.Where(type => type.IsAssignableTo(typeof(IScenario)))) container.Bind(scenario);
        foreach (var station in CLASSES.Where(IsMadeOnRequest)) container.Bind(station).AsSelf().Transient();
    }

    private static bool IsMadeOnRequest(Type type) => type.IsAssignableTo(typeof(IResolvable)) || type.IsSubclassOf(typeof(StatesSetupBase));
}
