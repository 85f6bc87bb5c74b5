/*
 * Binds the localization setup and every text class that AppClasses finds, so a new class derived
 * from LocalizedTexts needs no line of its own here.
 */
using Common.ApplicationCore;
using Modules.AssetsStoraging.Core;
using UIManaging.Localization;

namespace Installers;

/// <summary>The texts of all families of screens.</summary>
internal sealed class LocalizationServiceBinder : IServiceBinder
{
    private static readonly Type[] TEXTS = AppClasses.Of<LocalizedTexts>();

    public void Bind(Container container)
    {
        container.BindInstance(AppEntryContext.Current.LocalizationSetup);
        container.Bind<OnboardingServerErrorLocalization>();
        foreach (var texts in TEXTS) container.Bind(texts).AsSelf();
    }
}
