using Zorvik.Inputs;

namespace Zorvik.Assets.Screens;

/// <summary>Vibrations with varying strength.</summary>
internal sealed class VibrationFiles : ContentPiece
{
    public const string Crash = "Crash";
    public const string Landing = "Landing";
    public const string Kerb = "Kerb";

    private const ushort SamplesPerSecond = 50;

    public override void Build(ContentOutput content)
    {
        // The body vibrates longer than the impact lasts.
        Write(Crash, isLoop: false, 1f, 1f, 1f, 0.9f, 0.75f, 0.6f, 0.7f, 0.55f, 0.45f, 0.5f, 0.4f, 0.3f, 0.3f, 0.2f, 0.15f, 0.1f);
        // The springs rebound once.
        Write(Landing, isLoop: false, 1f, 1f, 0.8f, 0.4f, 0.1f, 0.25f, 0.45f, 0.35f, 0.15f);
        // Alternating raised and lowered stones.
        Write(Kerb, isLoop: true, 1f, 1f, 1f, 0.45f, 0.45f, 0.45f);

        void Write(string name, bool isLoop, params ReadOnlySpan<float> strengths)
        {
            var samples = new (float, float)[strengths.Length];
            for (int i = 0; i < samples.Length; i++)
                samples[i] = (strengths[i], strengths[i] * strengths[i]);
            content.File(
                $"{VibrationControl.FileFolder}{name}.{VibrationControl.GetFileExtension()}",
                FileVibrationData.WriteFile(SamplesPerSecond, isLoop, samples)
            );
        }
    }
}
