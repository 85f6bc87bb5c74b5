/*
 * Edits the links to three services, each tied by an Entry to its name, key and input field.
 * OnInit builds the entries, and OnDisplayStart fills their fields from the page arguments.
 * Checking and saving both read a field through LinkIn, so the link that is checked is also the
 * one that is sent.
 */
using System.Text.RegularExpressions;
using Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Results;
using static Common.Constants.ProfileLinks;

namespace UIManaging.Pages.EditProfile;

/// <summary>Leads from the profile to the user's accounts elsewhere.</summary>
public sealed partial class EditBioLinksPage : ProfileEditor<EditBioLinksPageArgs>
{
    [Expected] private InputField _tiktokInputField = null!;
    [Expected] private InputField _instagramInputField = null!;
    [Expected] private InputField _youtubeInputField = null!;

    private Entry[] _entries = [];

    public override PageId Id => PageId.EditBioLinks;

    protected override bool IsChanged => Array.Exists(_entries, entry => entry.Field.Text != Original(entry));

    protected override string SavedMessage => Localization.LinksChanged;

    [GeneratedRegex("^https?://")]
    private static partial Regex PROTOCOL_REGEX { get; }

    /// <summary>Adds what people leave out when they type an address.</summary>
    public static string Complete(string link) => link.Length == 0 || PROTOCOL_REGEX.IsMatch(link) ? link : "https://" + link;

    /// <summary>The address begins with a page of the service, whatever follows.</summary>
    public static bool IsPageOf(string domain, string link) =>
        Regex.IsMatch(link, $@"^https?://[a-zA-Z0-9]{{0,3}}\.?{Regex.Escape(domain)}/[-a-zA-Z0-9@:%._+~#=]{{1,256}}");

    protected override void OnInit(PageManager pageManager)
    {
        _entries =
        [
            new Entry("TikTok", LINK_KEY_TIKTOK, _tiktokInputField),
            new Entry("Instagram", LINK_KEY_INSTAGRAM, _instagramInputField),
            new Entry("YouTube", LINK_KEY_YOUTUBE, _youtubeInputField),
        ];
        // Typing takes away the message about the last mistake.
        foreach (var entry in _entries) entry.Field.OnValueChanged += _ => ShowError("");
    }

    protected override void OnDisplayStart(EditBioLinksPageArgs args)
    {
        foreach (var entry in _entries) entry.Field.SetTextWithoutNotify(Original(entry));
        base.OnDisplayStart(args);
    }

    protected override string? FindMistake()
    {
        // If the first and third link are wrong, the message ends in "TikTok, YouTube"; null means
        // that there is no mistake.
        var wrong = _entries.Where(entry => !IsValid(entry, LinkIn(entry))).Select(entry => entry.Service).ToArray();
        return wrong.Length > 0 ? $"{Localization.LinksNotValid}: {string.Join(", ", wrong)}" : null;
    }

    /// <summary>
    /// Sends all three keys, with an empty string for an empty field.
    /// </summary>
    protected override Task<Result> SaveChanges() =>
        LocalUser.SetProfileBioLinks(_entries.ToDictionary(entry => entry.Key, LinkIn));

    private static string LinkIn(Entry entry) => Complete(entry.Field.Text.Trim());

    /// <summary>
    /// An unchanged link passes without a look at its domain, so an old one that no longer fits
    /// does not keep the user from saving the others.
    /// </summary>
    private bool IsValid(Entry entry, string link) =>
        link.Length == 0 || link == Original(entry) || IsPageOf(OutsideLinks.Current.BioLinkDomains[entry.Key], link);

    /// <summary>
    /// A service without a stored link counts as empty, so its empty field is no change.
    /// </summary>
    private string Original(Entry entry) => OpenPageArgs.BioLinks.GetValueOrDefault(entry.Key, "");

    private sealed record Entry(string Service, string Key, InputField Field);
}
