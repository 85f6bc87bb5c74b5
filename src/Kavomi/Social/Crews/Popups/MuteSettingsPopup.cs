/*
 * Offers five lengths of silence, each button closing the popup with its option cast to int, so
 * whoever reads the result has to cast it back before passing it on; no request is sent from here.
 */
using Ravura.Scripts.ClientServer.Chat;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Closes with the number of the chosen <see cref="MuteChatTimeOptions"/>, or with nothing.</summary>
public sealed class MuteSettingsPopup : BasePopup<MuteSettingsPopupConfiguration>
{
    public void Mute15Minutes() => Hide((int)MuteChatTimeOptions.For15Minutes);

    public void Mute1Hour() => Hide((int)MuteChatTimeOptions.For1Hour);

    public void Mute8Hours() => Hide((int)MuteChatTimeOptions.For8Hours);

    public void Mute24Hours() => Hide((int)MuteChatTimeOptions.For24Hours);

    public void MuteForever() => Hide((int)MuteChatTimeOptions.Permanent);

    protected override void OnConfigure(MuteSettingsPopupConfiguration configuration) { }
}
