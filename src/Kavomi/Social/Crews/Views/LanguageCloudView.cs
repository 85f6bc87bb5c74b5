/*
 * Shows languages as choices with the current one marked. A tap runs SetLanguage, which marks and
 * raises the event, while initializing only marks.
 */
using Ravura.Models.ClientServer;
using UIManaging.Common;

namespace UIManaging.Pages.Crews;

public sealed record LanguageCloudModel(LanguageInfo[] Languages, long? CurrentLanguage);

public sealed class LanguageCloudView : BaseContextDataView<LanguageCloudModel>
{
    [Expected] private ViewSpawner _bubbles = null!;

    public event Action<long>? LanguageSelected;

    public long? Selected { get; private set; }

    public void SetLanguage(long id)
    {
        // Marks first, so a listener that reads Selected finds the new id.
        Mark(id);
        LanguageSelected?.Invoke(id);
    }

    protected override void OnInitialized() => Mark(ContextData!.CurrentLanguage);

    private void Mark(long? id)
    {
        Selected = id;
        // A null id marks no language.
        _bubbles.ShowChoices(ContextData!.Languages.Select(one => new CrewChoice(one.Name, one.Id == id, () => SetLanguage(one.Id))));
    }
}
