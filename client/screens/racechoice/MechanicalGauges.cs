namespace Zorvik.UI;

/// <summary>Gauges for the levels of a car's mechanical parts.</summary>
[Storable]
public sealed class MechanicalGauges
{
    [Authored]
    internal DynamicPointProgressBar _engine = null!;

    [Authored]
    internal DynamicPointProgressBar _gearbox = null!;

    [Authored]
    internal DynamicPointProgressBar _brakes = null!;

    [Authored]
    internal DynamicPointProgressBar _tires = null!;

    [Authored]
    internal DynamicPointProgressBar _rallyTires = null!;

    [Authored]
    internal DynamicPointProgressBar _aero = null!;

    [Authored]
    internal DynamicPointProgressBar _weight = null!;

    [Authored]
    internal DynamicPointProgressBar _transmission = null!;

    [Authored]
    internal DynamicPointProgressBar _suspension = null!;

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
    [Authored]
    internal SceneObject _engine = null!;

    [Authored]
    internal SceneObject _gearbox = null!;

    [Authored]
    internal SceneObject _brakes = null!;

    [Authored]
    internal SceneObject _tires = null!;

    [Authored]
    internal SceneObject _rallyTires = null!;

    [Authored]
    internal SceneObject _aero = null!;

    [Authored]
    internal SceneObject _weight = null!;

    [Authored]
    internal SceneObject _transmission = null!;

    [Authored]
    internal SceneObject _suspension = null!;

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
