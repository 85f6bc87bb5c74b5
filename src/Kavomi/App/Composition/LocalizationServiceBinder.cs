using AppStart;
using Engine.Injection;
using UIManaging.Localization;

namespace Installers;

/// <summary>The texts of all families of screens.</summary>
internal static class LocalizationServiceBinder
{
    private static readonly Type[] TEXTS = [.. typeof(LocalizedTexts).Assembly.GetTypes().Where(type => type is { IsAbstract: false } && type.IsSubclassOf(typeof(LocalizedTexts)))];

    public static void BindLocalizationServices(Container container)
    {
        container.BindInstance(AppEntryContext.Current.LocalizationSetup);
        container.Bind<OnboardingServerErrorLocalization>();
        BindTexts(container);
    }

    public static void BindTexts(Container container)
    {
        foreach (var texts in TEXTS) container.Bind(texts).AsSelf();
    }
}
