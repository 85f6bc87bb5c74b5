/*
 * Shows one toggle and passes its changes to the callback in the page arguments; nothing is saved
 * here.
 */
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Common.UsersManagement;

namespace Navigation.Args
{
    public sealed class GeneralDataProtectionPageArgs : PageArgs
    {
        public override PageId TargetPage => PageId.GeneralDataProtection;

        public Action<bool>? OnGeneralDataProtectionToggleChanged { get; init; }
    }
}

namespace UIManaging.Pages.PrivacySettingsPage
{
    /// <summary>Asks whether the user's data may be collected. Whoever opens the page decides what follows from the answer.</summary>
    public sealed class GeneralDataProtectionPage : AnimatedGenericPage<GeneralDataProtectionPageArgs>
    {
        [Expected] private Toggle _toggle = null!;

        [Inject] private LocalUserDataHolder _localUserDataHolder = null!;

        public override PageId Id => PageId.GeneralDataProtection;

        /// <summary>
        /// The arguments are looked up at each change, so the one handler attached here serves
        /// whichever callback they hold at that time; without a callback the change has no effect.
        /// </summary>
        protected override void OnInit(PageManager pageManager) =>
            _toggle.OnValueChanged += isOn => OpenPageArgs.OnGeneralDataProtectionToggleChanged?.Invoke(isOn);

        protected override void OnDisplayStart(GeneralDataProtectionPageArgs args)
        {
            // An answer not given yet (null) shows as off, and setting it silently keeps the
            // callback from taking it for the user's choice.
            _toggle.SetIsOnWithoutNotify(_localUserDataHolder.DataCollection == true);
            base.OnDisplayStart(args);
        }
    }
}
