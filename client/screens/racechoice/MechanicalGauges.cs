namespace Zorvik.UI;

/// <summary>Gauges for the levels of a car's mechanical parts.</summary>
[Storable]
public sealed class MechanicalGauges
{
    [Authored] internal DynamicPointProgressBar _engine = null!, _gearbox = null!, _brakes = null!, _tires = null!, _rallyTires = null!;
    [Authored] internal DynamicPointProgressBar _aero = null!, _weight = null!, _transmission = null!, _suspension = null!;

    public DynamicPointProgressBar Engine => _engine;
    public DynamicPointProgressBar Gearbox => _gearbox;
    public DynamicPointProgressBar Brakes => _brakes;
    public DynamicPointProgressBar Tires => _tires;
    public DynamicPointProgressBar RallyTires => _rallyTires;
    public DynamicPointProgressBar Aero => _aero;
    public DynamicPointProgressBar Weight => _weight;
    public DynamicPointProgressBar Transmission => _transmission;
    public DynamicPointProgressBar Suspension => _suspension;
}

/// <summary>The rows that contain the <see cref="MechanicalGauges"/>.</summary>
[Storable]
public sealed class MechanicalStatsSceneObjects
{
    [Authored] internal SceneObject _engine = null!, _gearbox = null!, _brakes = null!, _tires = null!, _rallyTires = null!;
    [Authored] internal SceneObject _aero = null!, _weight = null!, _transmission = null!, _suspension = null!;

    public SceneObject Engine => _engine;
    public SceneObject Gearbox => _gearbox;
    public SceneObject Brakes => _brakes;
    public SceneObject Tires => _tires;
    public SceneObject RallyTires => _rallyTires;
    public SceneObject Aero => _aero;
    public SceneObject Weight => _weight;
    public SceneObject Transmission => _transmission;
    public SceneObject Suspension => _suspension;
}
