/*
 * Writes a car's simulation mode and visible render level into two labels each frame, while the
 * car has dynamics.
 */
using Zorvik.Vehicle;

/// <summary>Shows developers the level of detail of a car's simulation and rendering.</summary>
public sealed class DebugAR : NicknameAR
{
    private const string Unknown = "Err";

    /// <summary>
    /// Indexed by the enum's numeric value, so the values must run from 0 without gaps.
    /// </summary>
    private static readonly string[] _physLODNames = Enum.GetNames<DynamicsSimulationMode>();

    [Authored]
    internal Label _graphLOD = null!;

    [Authored]
    internal Label _physLOD = null!;

    private LodGroup? _vehicleGraphLODGroup;

    public DebugAR() => (_fadeInDistance, _fadeOutDistance) = (190f, 200f);

    public override void UpdateName() { }

    protected override void OnFrame()
    {
        if (VehicleActor is { HasDynamics: true } car)
        {
            _physLOD.Text = _physLODNames.ElementAtOrDefault((int)car.SimulationMode) ?? Unknown;
            _vehicleGraphLODGroup ??= car.GetComponentInChildren<LodGroup>(includeInactive: true);
            // Takes the first level whose first renderer is visible; no group or no match gives
            // -1, shown as "Err".
            int level = Array.FindIndex(_vehicleGraphLODGroup?.GetLods() ?? [], static lod => lod.Renderers is [{ IsVisible: true }, ..]);
            _graphLOD.Text = level < 0 ? Unknown : $"{level}";
        }
        base.OnFrame();
    }
}
