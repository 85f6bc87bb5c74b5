using Modules.UserScenarios.Common;

namespace Installers;

/// <summary>Finds the flows with their states and transitions by what their classes are, so that none has to be listed.</summary>
internal sealed class UserScenarioBinder : IServiceBinder
{
    private static readonly Type[] CLASSES = AppClasses.Of<object>();

    public void Bind(Container container)
    {
        container.Bind<ScenarioManager>();
        container.Bind<StateMachine>();
        foreach (var scenario in CLASSES.Where(type => type.IsAssignableTo(typeof(IScenario)))) container.Bind(scenario);
        foreach (var station in CLASSES.Where(IsMadeOnRequest)) container.Bind(station).AsSelf().Transient();
    }

    private static bool IsMadeOnRequest(Type type) =>
        type.IsAssignableTo(typeof(IResolvable)) || type.IsSubclassOf(typeof(StatesSetupBase));
}
