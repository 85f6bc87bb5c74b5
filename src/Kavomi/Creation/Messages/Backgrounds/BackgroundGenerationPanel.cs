/*
 * Turns a recipe and the words picked for it into a request for an image. The popup's answer leads
 * to the private Generate, which fills the prompts and hands the request, with a record of what
 * was chosen, to the overload with two other parameters.
 */
using System.Globalization;
using Ravura.Models.ClientServer.Assets;
using Ravura.ClientServer.ImageGeneration;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Paints by a recipe of the server: its sets of words fill its prompts.</summary>
public sealed class BackgroundGenerationPanel : BaseImageGenerationPanel
{
    public void OpenGenerationPopup(SetLocationBackgroundSettings backgroundEntity) =>
        ShowPopup(new AiGridPopupConfiguration(backgroundEntity, words => Generate(backgroundEntity, words)));

    /// <summary>
    /// Word 0 replaces {0} and so on: "{0} by {1}" with "sea" and "night" gives "sea by night". No
    /// prompt gives an empty text, and a placeholder without a word throws.
    /// </summary>
    private static string Fill(BackgroundPrompt? prompt, string[] words) =>
        string.Format(CultureInfo.InvariantCulture, prompt?.Text ?? "", words);

    private void Generate(SetLocationBackgroundSettings recipe, string[] words)
    {
        var settings = recipe.Settings;
        // The greatest weight gives the prompt and the least the negative one. Among equal weights
        // this takes the first and the stable ordering below the last.
        var prompt = Fill(settings.Prompts?.MaxBy(text => text.Weight), words);
        var request = new ReplicateRequest
        {
            Version = settings.ModelVersion,
            Input = new ReplicateInput
            {
                Width = settings.Width, Height = settings.Height, Prompt = prompt,
                Negative_prompt = Fill(settings.Prompts?.OrderByDescending(text => text.Weight).LastOrDefault(), words),
                Lora_scale = settings.LoraScale, Guidance_scale = settings.GuidanceScale, Num_inference_steps = settings.DiffusionSteps,
            },
        };
        Generate(request, new()
        {
            ["Name"] = recipe.Name, ["Model Version"] = settings.ModelVersion, ["Options Selected"] = words, ["Prompt"] = prompt,
        });
    }
}
