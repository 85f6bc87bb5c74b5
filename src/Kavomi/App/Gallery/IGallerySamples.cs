using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace Kavomi.Gallery;

/// <summary>An area's popups and snack bars with sample content. The gallery finds these classes; they may take services.</summary>
public interface IGallerySamples
{
    IEnumerable<PopupConfiguration> CreatePopups() => [];

    IEnumerable<SnackBarConfiguration> CreateSnackBars() => [];
}
