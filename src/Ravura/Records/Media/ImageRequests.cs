#nullable disable
namespace Ravura.ClientServer.ImageGeneration;

/// <summary>A picture to be made from texts, by the first of the two image services.</summary>
public class CreateImageRequest
{
    public string Engine { get; set; } // one of Engine
    public int Width { get; set; }
    public int Height { get; set; }
    public int CfgScale { get; set; } // how closely the picture follows the texts
    public int Steps { get; set; }
    public List<TextPrompt> TextPrompts { get; set; }
}

public struct TextPrompt
{
    public string Text { get; set; }
    public float Weight { get; set; }
}

/// <summary>The engines that the service offers.</summary>
public static class Engine
{
    public const string SD_v1_6 = "stable-diffusion-v1-6";
    public const string SD_v2_1 = "stable-diffusion-512-v2-1";
    public const string SDXL_v1_0 = "stable-diffusion-xl-1024-v1-0";
    public const string SDXL_BETA_v2_2 = "stable-diffusion-xl-beta-v2-2-2";
}

/// <summary>A picture to be made from a text, by the second of the two image services.</summary>
public class ReplicateRequest
{
    public string Version { get; set; } // that of the model
    public ReplicateInput Input { get; set; }
}

public class ReplicateInput
{
    public int Width { get; set; } = 1024;
    public int Height { get; set; } = 1024;
    public string Prompt { get; set; }
    public Scheduler Scheduler { get; set; } = Scheduler.K_EULER;
    public Refine Refine { get; set; } = Refine.no_refiner;
    public float Lora_scale { get; set; } = 0.6f;
    public int Num_outputs { get; set; } = 1;
    public float Guidance_scale { get; set; } = 7.5f;
    public bool Apply_watermark { get; set; } = true;
    public float High_noise_frac { get; set; } = 0.8f;
    public string Negative_prompt { get; set; }
    public float Prompt_strength { get; set; } = 0.8f;
    public int Num_inference_steps { get; set; } = 50;
}

public enum Scheduler
{
    DDIM = 0,
    DPMSolverMultistep = 1,
    HeunDiscrete = 2,
    KarrasDPM = 3,
    K_EULER_ANCESTRAL = 4,
    K_EULER = 5,
    PNDM = 6,
}

public enum Refine
{
    no_refiner = 0,
    expert_ensemble_refiner = 1,
    base_image_refiner = 2,
}
