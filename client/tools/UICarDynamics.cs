using Zorvik.Vehicle;

namespace Zorvik.UI;

/// <summary>Changes the parameters of a car. The car is paused while the drawer at the edge of the screen is open.</summary>
public sealed class UICarDynamics : IMenu
{
    /// <summary>The handle of the drawer.</summary>
    [Authored]
    internal TouchTranslator _translator = null!;

    /// <summary>Template of a row.</summary>
    [Authored]
    internal SceneObject _variableTemplate = null!;

    /// <summary>The content of the drawer, and the groups in it.</summary>
    [Authored]
    internal UiRect _panelContent = null!;

    [Authored]
    internal UiRect _panelChassisContent = null!;

    [Authored]
    internal UiRect _panelEngineContent = null!;

    [Authored]
    internal UiRect _panelGearboxContent = null!;

    [Authored]
    internal UiRect _panelFrontContent = null!;

    [Authored]
    internal UiRect _panelRearContent = null!;

    [Authored]
    internal UiRect _panelBrainContent = null!;

    [Authored]
    internal UiRect _panelContextsContent = null!;

    [Authored]
    internal CarDynamics? _dynamics;

    public TouchTranslator Translator
    {
        get => _translator;
        set => _translator = value;
    }

    public SceneObject VariableTemplate
    {
        get => _variableTemplate;
        set => _variableTemplate = value;
    }

    public UiRect PanelContent
    {
        get => _panelContent;
        set => _panelContent = value;
    }

    public UiRect PanelChassisContent
    {
        get => _panelChassisContent;
        set => _panelChassisContent = value;
    }

    public UiRect PanelEngineContent
    {
        get => _panelEngineContent;
        set => _panelEngineContent = value;
    }

    public UiRect PanelGearboxContent
    {
        get => _panelGearboxContent;
        set => _panelGearboxContent = value;
    }

    public UiRect PanelFrontContent
    {
        get => _panelFrontContent;
        set => _panelFrontContent = value;
    }

    public UiRect PanelRearContent
    {
        get => _panelRearContent;
        set => _panelRearContent = value;
    }

    public UiRect PanelBrainContent
    {
        get => _panelBrainContent;
        set => _panelBrainContent = value;
    }

    /// <summary>For parameters of the race start, which cars don't have in this game.</summary>
    public UiRect PanelContextsContent
    {
        get => _panelContextsContent;
        set => _panelContextsContent = value;
    }

    /// <summary>The car to change, or null.</summary>
    public CarDynamics? Dynamics
    {
        get => _dynamics;
        set => _dynamics = value;
    }

    /// <param name="name">Name of a public float property of the target.</param>
    /// <param name="valueStep">Change per press of a button.</param>
    /// <param name="valueMaxVelocity">Change per second with the slider at its end.</param>
    public void AddVariable(UiRect group, object target, string name, int valueDigitCount, float valueStep, float valueMaxVelocity)
    {
        SceneObject row = Clone(_variableTemplate, group);
        row.Name = name;
        row.SetActive(true);
        row.GetComponent<UIVariable>()!.Initialize(target, name, valueDigitCount, valueStep, valueMaxVelocity);
    }

    protected override void OnPause(bool paused) { }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (_dynamics is { } car && car != null)
            AddRows(car);
        _panelContent.SceneObject.SetActive(false);
        _translator.StateChanged += OnStateChanged;
    }

    protected override void OnDestroy()
    {
        _translator.StateChanged -= OnStateChanged;
        // Otherwise the car would stay paused.
        if (_panelContent.SceneObject.ActiveSelf)
            PauseCar(false);
        _dynamics = null;
        base.OnDestroy();
    }

    /// <summary>Adds rows for the parameters that cars of this game have.</summary>
    private void AddRows(CarDynamics car)
    {
        Add(_panelChassisContent, car, 1, 0.1f, 0.5f, nameof(car.AntiPitchCoefficient), nameof(car.AntiRollCoefficient));
        Add(_panelChassisContent, car, 0, 10f, 100f, nameof(car.Mass));
        Add(_panelEngineContent, car.Engine, 1, 0.1f, 1f, nameof(car.Engine.ExtraTorqueScale));
        Add(_panelEngineContent, car.Engine, 0, 100f, 1000f, nameof(car.Engine.AccelerationInRpmPerSecond));
        Add(_panelGearboxContent, car.GearBox, 1, 0.1f, 1f, nameof(car.GearBox.FinalRatio));
        AddAxle(_panelFrontContent, car.FourWheelElement.FrontAxle);
        AddAxle(_panelRearContent, car.FourWheelElement.RearAxle);
        Add(_panelBrainContent, car.Analyzer, 1, 0.1f, 1f, nameof(car.Analyzer.AnticipationTime));
        Add(_panelBrainContent, car.Analyzer, 2, 0.01f, 0.1f, nameof(car.Analyzer.VelocityCautionCoefficient));
        Add(_panelBrainContent, car.Analyzer, 1, 0.1f, 1f, nameof(car.Analyzer.MaxLateralDeviationCoefficient));
    }

    private void AddAxle(UiRect group, Axle axle)
    {
        Add(group, axle, 0, 1f, 10f, nameof(axle.Mass));
        Add(group, axle, 0, 100f, 1000f, nameof(axle.BumpDamping), nameof(axle.ReboundDamping));
        Add(group, axle, 0, 1000f, 10000f, nameof(axle.SpringStiffnessAtRest));
        Add(
            group,
            axle,
            1,
            0.1f,
            1f,
            nameof(axle.StartLateralFrictionScale),
            nameof(axle.EndLateralFrictionScale),
            nameof(axle.StartLongitudinalFrictionScale),
            nameof(axle.EndLongitudinalFrictionScale),
            nameof(axle.StartBrakingSlipRatioScale),
            nameof(axle.EndBrakingSlipRatioScale)
        );
    }

    private void Add(UiRect group, object target, int digits, float step, float velocity, params ReadOnlySpan<string> names)
    {
        foreach (string name in names)
            AddVariable(group, target, name, digits, step, velocity);
    }

    private void OnStateChanged(TouchTranslator.TranslatorState former, TouchTranslator.TranslatorState state)
    {
        if (state is not (TouchTranslator.TranslatorState.Min or TouchTranslator.TranslatorState.Min_Pressed))
            return;
        bool isOpen = state == TouchTranslator.TranslatorState.Min_Pressed;
        _panelContent.SceneObject.SetActive(isOpen);
        PauseCar(isOpen);
    }

    private void PauseCar(bool isPaused)
    {
        if (_dynamics is { } car && car != null)
            car.PauseSimulation(isPaused);
    }
}
