using System.Globalization;
using System.Reflection;
using Zorvik.UI.EventSystems;

namespace Zorvik.UI;

/// <summary>A row for displaying and changing a property of any object.</summary>
public sealed class UIVariable : Component
{
    /// <summary>At a slider value of 1000, the property changes at its maximum speed.</summary>
    private const float VelocityPerUnit = 0.001f;

    /// <summary>Increases or decreases the value while it is held.</summary>
    [Authored]
    internal Slider _slider = null!;

    [Authored]
    internal Label _textName = null!;

    [Authored]
    internal Label _textValue = null!;

    [Authored]
    internal EventTrigger? _sliderEventTrigger;

    private object? _target;
    private PropertyInfo? _targetPropertyInfo;
    private float _defaultValue;
    private float _value;
    private float _valueStep = 1f;
    private float _valueMaxVelocity = 1f;
    private float _valueVelocity;
    private int _valueDigitCount;

    public new string Name
    {
        get => _textName.Text;
        set => _textName.Text = value;
    }

    /// <summary>The displayed value. Setting it changes the object's property, which may store a different value.</summary>
    public float Value
    {
        get => _value;
        set
        {
            if (_targetPropertyInfo is { CanWrite: true } property)
                property.SetValue(_target, value);
            Show(_targetPropertyInfo?.GetValue(_target) is float stored ? stored : value);
        }
    }

    /// <summary>The value after a reset. Setting it displays the value, but doesn't change the object.</summary>
    public float DefaultValue
    {
        get => _defaultValue;
        set
        {
            _defaultValue = value;
            Show(value);
        }
    }

    /// <summary>Number of decimals.</summary>
    public int ValueDigitCount
    {
        get => _valueDigitCount;
        set => _valueDigitCount = Math.Max(0, value);
    }

    public float ValueStep
    {
        get => _valueStep;
        set => _valueStep = MathF.Max(0f, value);
    }

    public float ValueMaxVelocity
    {
        get => _valueMaxVelocity;
        set => _valueMaxVelocity = MathF.Max(0f, value);
    }

    /// <summary>Connects the row to a property of an object.</summary>
    /// <param name="name">A public property of type float.</param>
    public void Initialize(object target, string name, int valueDigitCount, float valueStep, float valueMaxVelocity)
    {
        Name = name;
        _target = target;
        _valueVelocity = 0f;
        _targetPropertyInfo =
            target.GetType().GetProperty(name) is { CanRead: true } found && found.PropertyType == typeof(float) ? found : null;
        if (_targetPropertyInfo is null)
            Logger.LogError(nameof(UIVariable), $"{target.GetType().Name} has no number called {name}");
        ValueDigitCount = valueDigitCount;
        DefaultValue = _targetPropertyInfo?.GetValue(target) is float value ? value : 0f;
        ValueStep = valueStep;
        ValueMaxVelocity = valueMaxVelocity;
    }

    // Bound to the buttons and the slider.

    public void SetDefaultValue()
    {
        _valueVelocity = 0f;
        Value = _defaultValue;
    }

    public void Add() => Value = _value + _valueStep;

    public void Sub() => Value = _value - _valueStep;

    public void OnSliderValueChanged(float value) => _valueVelocity = value * VelocityPerUnit * _valueMaxVelocity;

    public void OnEndDrag(EventData data) => _valueVelocity = 0f;

    protected override void OnEnable()
    {
        if (_sliderEventTrigger == null)
            _sliderEventTrigger = EventTriggerExtension.GetEventTrigger(_slider.SceneObject, shouldBubbleEvents: false);
        _sliderEventTrigger.AddEventListener(EventTriggerKind.EndDrag, OnEndDrag);
    }

    protected override void OnPhysicsStep()
    {
        if (_valueVelocity != 0f)
            Value = _value + _valueVelocity * Clock.FixedStep;
    }

    protected override void OnDisable() => _sliderEventTrigger.RemoveEventListener(EventTriggerKind.EndDrag, OnEndDrag);

    private void Show(float value)
    {
        _value = value;
        _textValue.Text = MathF.Round(value, Math.Min(_valueDigitCount, 6)).ToString(CultureInfo.InvariantCulture);
    }
}
