/*
 * Binds what the user interface shares. The managers of pages, popups and snack bars are taken
 * from the scene, so they have to exist there, while the others are bound by type alone.
 * BindingsInstaller creates this class through Activator, which needs a constructor without
 * parameters.
 */
using Common;
using Modules.Haptics;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.Common.InputFields;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Installers;

/// <summary>Pages, popups and snack bars, whose managers stand in the main scene, and what their parts share.</summary>
internal sealed class CommonUIServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<PageManager>().FromScene();
        container.Bind<PageManagerHelper>();
        container.Bind<PopupManager>().FromScene();
        container.Bind<PopupManagerHelper>();
        container.Bind<PopupParentManager>();
        container.Bind<SnackBarManager>().FromScene();
        container.Bind<SnackBarHelper>();
        container.Bind<InputFieldAdapterFactory>();
        container.Bind<OptimisticToggles>();
        container.Bind<HapticFeedbackManager>();
        container.Bind<NativeGalleryService>();
        container.Bind<StartAwaiterHelper>();
    }
}
