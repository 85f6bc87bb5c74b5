/*
 * Supplies a gallery with popup configurations filled with sample data, so that the popups can be
 * shown without the flows that open them; the callbacks given here do nothing.
 */
using Engine.Files;
using Ravura.Models.ClientServer.Assets;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Gallery;

internal sealed class CreationGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups() =>
    [
        new CharacterSelectionPopupConfiguration([1, 2], null, "Roles to fill: 2", "Remix video", null, 1, _ => { }, null),
        new RemixOptionsPopupConfiguration(),
        new TemplateFilterPopupConfiguration(2, _ => { }),
        new AiGridPopupConfiguration(
            Resources.Load<Sprite>("look/pictures/zodiac-sign")!, [MakeOptions("Pick a sign"), MakeOptions("Pick a color")], _ => { }),
        new AlertPopupConfiguration { PopupType = PopupType.ProfileAccessRestricted },
    ];

    /// <summary>
    /// Every option has a label, so the grid uses its taller cells, and three options fill one row
    /// of three columns. CreatePopups passes two sets, which makes the popup slide from one to the
    /// next.
    /// </summary>
    private static BackgroundOptionsSet MakeOptions(string title) => new()
    {
        Title = title, ColumnsCount = 3,
        Options =
        [
            new() { DisplayValue = "♈", Label = "Aries" }, new() { DisplayValue = "♉", Label = "Taurus" },
            new() { DisplayValue = "♊", Label = "Gemini" },
        ],
    };
}
