/*
 * Translates a selfie's predictions into a text recipe, colours, face measures and names of
 * clothes. BuildRecipe picks the base recipe by gender and ethnicity, and ApplyDNA then colours
 * and shapes an avatar, which must already have its measures. GetItemNames lists what to wear,
 * with the hair looked up by its code in a fixed table. The methods keep no state between them, so
 * each needs just the selfie, and ApplyDNA the avatar too.
 */
using Engine.Avatars;
using Ravura.Services.SelfieAvatar;

namespace Modules.KavomiSelfie;

/// <summary>Turns what the selfie service saw in a photo into an avatar's terms.</summary>
public sealed class UmaRecipeBuilder
{
    /// <summary>
    /// The wardrobe tests compare with these two numbers, while BuildRecipe also knows 2 for
    /// non-binary.
    /// </summary>
    private const int FEMALE = 0;
    private const int MALE = 1;

    /// <summary>
    /// The shorts are the same in both lists; the shirts differ.
    /// </summary>
    private static readonly string[] _femaleDefaultWardrobes = ["pants_f_shorts_biker_v1_v1", "shirt_f_top_spaghettistrap_v1_v1"];
    private static readonly string[] _maleDefaultWardrobes = ["pants_f_shorts_biker_v1_v1", "shirt_m_t_v1_v2"];

    /// <summary>
    /// Hair by its code: four letters for the texture (spiky, kinky, straight, curly), six for the style, three for the length
    /// (short, medium, long).
    /// </summary>
    private static readonly Dictionary<string, (string Other, string Female)> HAIR = new()
    {
        ["0000000000000"] = ("", ""),
        ["0001000000001"] = ("hair_long_curly_v1_v1", "hair_long_curly_v2_v1"),
        ["0001000000010"] = ("hair_medium_curly_v1_v1", "hair_medium_curly_v2_v1"),
        ["0001000000100"] = ("hair_short_curly_v1_v1", "hair_short_curly_v2_v1"),
        ["0001000001001"] = ("hair_long_curlysidepart_v5_v1", "hair_long_curlysidepart_v4_v1"),
        ["0001000001010"] = ("hair_medium_curlysidepart_v1_v1", "hair_medium_curlysidepart_v2_v1"),
        ["0001000001100"] = ("hair_short_curlysidepart_v5_v1", "hair_short_curlysidepart_v6_v1"),
        ["0001000010001"] = ("hair_long_curlymiddlepart_v1_v1", "hair_long_curlymiddlepart_v2_v1"),
        ["0001000010010"] = ("hair_medium_curlymiddlepart_v1_v1", "hair_medium_curlymiddlepart_v2_v1"),
        ["0001000010100"] = ("hair_short_curlymiddlepart_v1_v1", "hair_short_curlymiddlepart_v2_v1"),
        ["0001000100001"] = ("hair_long_curlysidepart_v1_v1", "hair_long_curlysidepart_v2_v1"),
        ["0001000100010"] = ("hair_medium_curlysidepart_v5_v1", "hair_medium_curlysidepart_v4_v1"),
        ["0001000100100"] = ("hair_short_curlysidepart_v3_v1", "hair_short_curlysidepart_v4_v1"),
        ["0001001000001"] = ("hair_long_curlybangs_v1_v1", "hair_medium_curlybangs_v3_v1"),
        ["0001001000010"] = ("hair_medium_curlybangs_v1_v1", "hair_medium_curlybangs_v2_v1"),
        ["0001001000100"] = ("hair_short_curlybangs_v1_v1", "hair_short_curlybangs_v2_v1"),
        ["0001010100001"] = ("hair_long_curlysidepart_v3_v1", "hair_long_curlysidepart_v6_v1"),
        ["0001010100010"] = ("hair_medium_curlysidepart_v3_v1", "hair_medium_curlysidepart_v6_v1"),
        ["0001010100100"] = ("hair_short_curlysidepart_v1_v1", "hair_short_curlysidepart_v2_v1"),
        ["0001100001001"] = ("hair_long_curlysidebang_v1_v1", "hair_long_curlysidebang_v2_v1"),
        ["0001100001010"] = ("hair_medium_curlysidebang_v1_v1", "hair_medium_curlysidebang_v2_v1"),
        ["0001100001100"] = ("hair_short_curlysidebang_v1_v1", "hair_short_curlysidebang_v2_v1"),
        ["0010000000001"] = ("hair_long_straight_v1_v1", "hair_long_straight_v2_v1"),
        ["0010000000010"] = ("hair_medium_straight_v1_v1", "hair_medium_straight_v2_v1"),
        ["0010000000100"] = ("hair_short_straight_v1_v1", "hair_short_straight_v2_v1"),
        ["0010000001001"] = ("hair_long_sidepart_v1_v1", "hair_long_sidepart_v2_v1"),
        ["0010000001010"] = ("hair_medium_sidepart_v1_v1", "hair_medium_sidepart_v2_v1"),
        ["0010000001100"] = ("hair_short_sidepart_v1_v1", "hair_short_sidepart_v2_v1"),
        ["0010000010001"] = ("hair_long_middlepart_v1_v1", "hair_long_middlepart_v2_v1"),
        ["0010000010010"] = ("hair_medium_middlepart_v1_v1", "hair_medium_middlepart_v2_v1"),
        ["0010000010100"] = ("hair_short_middlepart_v1_v1", "hair_short_middlepart_v2_v1"),
        ["0010000100001"] = ("hair_long_sidepart_v7_v1", "hair_long_sidepart_v6_v1"),
        ["0010000100010"] = ("hair_medium_sidepart_v5_v1", "hair_medium_sidepart_v6_v1"),
        ["0010000100100"] = ("hair_short_sidepart_v3_v1", "hair_short_sidepart_v6_v1"),
        ["0010001000001"] = ("hair_long_straightbangs_v1_v1", "hair_long_straightbangs_v2_v1"),
        ["0010001000010"] = ("hair_medium_straightbangs_v1_v1", "hair_medium_straightbangs_v2_v1"),
        ["0010001000100"] = ("hair_short_straightbangs_v1_v1", "hair_short_straightbangs_v2_v1"),
        ["0010010100001"] = ("hair_long_sidepart_v3_v1", "hair_long_sidepart_v4_v1"),
        ["0010010100010"] = ("hair_medium_sidepart_v7_v1", "hair_medium_sidepart_v4_v1"),
        ["0010010100100"] = ("hair_short_sidepart_v7_v1", "hair_short_sidepart_v8_v1"),
        ["0010100001001"] = ("hair_long_sidepart_v5_v1", "hair_long_sidepart_v8_v1"),
        ["0010100001010"] = ("hair_medium_sidepart_v3_v1", "hair_medium_straight_v3_v1"),
        ["0010100001100"] = ("hair_short_sidepart_v5_v1", "hair_short_sidepart_v4_v1"),
        ["0100000000001"] = ("hair_long_kinky_v1_v1", "hair_long_kinky_v2_v1"),
        ["0100000000010"] = ("hair_medium_kinky_v1_v1", "hair_medium_kinky_v2_v1"),
        ["0100000000100"] = ("hair_short_afro_v1_v1", "hair_short_afro_v2_v1"),
        ["0100001000001"] = ("hair_long_kinkybangs_v1_v1", "hair_long_kinkybangs_v3_v1"),
        ["0100001000010"] = ("hair_medium_kinkybangs_v1_v1", "hair_medium_kinkybangs_v2_v1"),
        ["0100001000100"] = ("hair_short_kinkybangs_v1_v1", "hair_short_kinkybangs_v2_v1"),
        ["0100010000001"] = ("hair_long_kinkysidebang_v3_v1", "hair_long_kinkysidebang_v4_v1"),
        ["0100010000010"] = ("hair_medium_kinkysidebang_v3_v1", "hair_medium_kinkysidebang_v4_v1"),
        ["0100010000100"] = ("hair_short_kinkysidebang_v3_v1", "hair_short_kinkysidebang_v4_v1"),
        ["0100100000001"] = ("hair_long_kinkysidebang_v1_v1", "hair_long_kinkysidebang_v2_v1"),
        ["0100100000010"] = ("hair_medium_kinkysidebang_v1_v1", "hair_medium_kinkysidebang_v2_v1"),
        ["0100100000100"] = ("hair_short_kinkysidebang_v1_v1", "hair_short_kinkysidebang_v2_v1"),
        ["1000000000010"] = ("hair_medium_spiky_v1_v1", "hair_medium_spiky_v2_v1"),
        ["1000000000100"] = ("hair_short_spiky_v1_v1", "hair_short_spiky_v2_v1"),
        ["1000001000010"] = ("hair_medium_spikybangs_v1_v1", "hair_medium_spikybangs_v2_v1"),
        ["1000001000100"] = ("hair_short_spikybangs_v1_v1", "hair_short_spikybangs_v2_v1"),
        ["1000010000010"] = ("hair_medium_spikysidebang_v3_v1", "hair_medium_spikysidebang_v4_v1"),
        ["1000010000100"] = ("hair_short_spikysidebang_v3_v1", "hair_short_spikysidebang_v4_v1"),
        ["1000100000010"] = ("hair_medium_spikysidebang_v1_v1", "hair_medium_spikysidebang_v2_v1"),
        ["1000100000100"] = ("hair_short_spikysidebang_v1_v1", "hair_short_spikysidebang_v2_v1"),
    };

    /// <summary>The recipe to begin with; empty when it is not loaded.</summary>
    public string BuildRecipe(JSONSelfie selfie)
    {
        // Any number but 1 and 2 falls back to the female recipe.
        var gender = selfie.predictions.gender switch { 2 => "NonBinary", 1 => "Male", _ => "Female" };
        // Any number but 0 and 1 falls back to the last name.
        var ethnicity = selfie.predictions.ethnicity switch { 0 => "Asian", 1 => "African", _ => "Caucasian" };
        // The names are put together as in the library: gender 1 with ethnicity 0 looks for
        // "Male_Asian". A recipe has to be loaded under exactly that name to be found.
        return AvatarLibrary.Current.FindTextRecipe($"{gender}_{ethnicity}") ?? "";
    }

    /// <summary>
    /// Sets the colours, then each face measure from a number of 0 to 255: 51 / 255f gives 0.2. The
    /// cast to short comes before the division and fails on a property of any other type, so
    /// FaceAttribute may hold nothing but shorts, each with a measure of the same name on the
    /// avatar.
    /// </summary>
    public void ApplyDNA(Avatar avatar, JSONSelfie selfie)
    {
        // One colour serves both the hair and the eyebrows.
        var hairColor = ToColor(selfie.predictions.hairAttributes.hairColor);
        avatar.SetColor("Skin", ToColor(selfie.predictions.skinColor));
        avatar.SetColor("Hair", hairColor);
        avatar.SetColor("Eyebrow", hairColor);
        // An avatar without measures has nothing for the loop to set. It keeps the colours from
        // above, but no build is started for them here.
        if (avatar.Dna.Count == 0) return;

        // Each measure of the face is named as the one of the avatar that it sets.
        foreach (var measure in typeof(FaceAttribute).GetProperties())
            avatar.Dna[measure.Name].Set((short)measure.GetValue(selfie.predictions.faceAttributes)! / 255f);
        // Once, after all measures are set, rather than for each of them.
        avatar.Build();
    }

    /// <summary>What to put on, in this order.</summary>
    public List<string> GetItemNames(JSONSelfie selfie)
    {
        var names = new List<string>();
        if (selfie.predictions.hasGlasses) names.Add("glasses_casual_v1_v1");
        // Every type but 0 gets the same beard.
        if (selfie.predictions.hairAttributes.facialHairType != 0) names.Add("facialhair_beard_v1_v1");
        // Hair is added in every case, as GetHair falls back to a default for codes that it does
        // not know.
        names.Add(GetHair(selfie));
        // Everyone who is not female gets the second list, so gender 2 does too.
        names.AddRange(selfie.predictions.gender == FEMALE ? _femaleDefaultWardrobes : _maleDefaultWardrobes);
        // Tested the other way round from the line above: gender 2 gets the second wardrobe list
        // but the shoes_f trainers.
        names.Add(selfie.predictions.gender == MALE ? "shoes_m_trainers_v1_v1" : "shoes_f_trainers_v1_v1");
        return names;
    }

    /// <summary>
    /// Looks the whole code up as one key; it is not taken apart. Code 0001000000001 gives
    /// hair_long_curly_v2_v1 for gender 0 and hair_long_curly_v1_v1 for all others.
    /// </summary>
    private static string GetHair(JSONSelfie selfie)
    {
        var isFemale = selfie.predictions.gender == FEMALE;
        // A dictionary throws on a null key, so a missing code is looked up as an empty one.
        var code = selfie.predictions.hairAttributes.hairCode ?? "";
        if (HAIR.TryGetValue(code, out var hair)) return isFemale ? hair.Female : hair.Other;

        // Reached by any code that is not in the table, such as 1000000000001, since the table has
        // no long spiky hair.
        Log.Error("Default. Hair Code: " + code);
        // The two names differ just in the case of one letter; they are still two names.
        return isFemale ? "hair_short_Sideswipe_v1_v1" : "hair_short_sideswipe_v1_v1";
    }

    /// <summary>
    /// Brings each channel from 0 to 255 down to 0 to 1, so 51 becomes 0.2, and the result is then
    /// converted to a Color32. The float divisor matters: whole-number division would turn every
    /// value below 255 into 0.
    /// </summary>
    private static Color32 ToColor(SelfieColor color) => new Color(color.r / 255f, color.g / 255f, color.b / 255f);
}
