using Zorvik.Kivo.Race;

namespace Zorvik.Assets.Circuits;

/// <summary>Forbidden areas inside tight corners. They begin beyond the kerb, with room for a car and a small mistake.</summary>
internal sealed partial class Scenery
{
    // All in metres.
    private const float AllowedBeyondEdge = 4.6f;
    private const float MinCutWidth = 1.5f;
    private const float MaxCutLength = 14f;
    private const float CutHeight = 6f;

    /// <summary>Touching the area again within this time counts as the same cut.</summary>
    private const float SecondsPerCut = 3f;

    /// <summary>In degrees. Corners that turn less aren't worth cutting.</summary>
    private const float MinCutAngle = 40f;

    private void AddCornerCuts()
    {
        SceneObject cuts = _root.Child("CornerCuts");
        foreach (Corner corner in _sides.Corners)
        {
            int apex = (corner.Start + corner.End) / 2;
            float width = _sides.Barrier(apex, corner.Side) - AllowedBeyondEdge;
            if (!corner.IsSlow || corner.Angle < MinCutAngle || width < MinCutWidth)
                continue;
            Vector3 forward = _road[apex].Forward;
            SceneObject cut = cuts.Child($"Corner_{_road.Wrap(apex)}");
            cut.Transform.SetPositionAndRotation(
                _sides.Ground(apex, corner.Side, AllowedBeyondEdge + width * 0.5f),
                Quaternion.LookRotation(new Vector3(forward.X, 0f, forward.Z))
            );
            float length = MathF.Min((corner.End - corner.Start) * _road.Step * 0.5f, MaxCutLength);
            cut.With<CornerCutTrigger>(trigger =>
            {
                trigger._size = new Vector3(width, CutHeight, length);
                trigger._durationNotDetectShortCut = SecondsPerCut;
            });
        }
    }
}
