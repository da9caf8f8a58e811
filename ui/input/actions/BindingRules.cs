namespace Zorvik.Inputs;

/// <summary>Bindings for devices of certain styles.</summary>
[Storable]
public class BindingRuleInputStyle
{
    [Authored(isOptional: false)]
    internal ActionSetBindings? _binding;

    [Authored]
    internal List<InputStyle> _deviceInputStyle = [];

    public ActionSetBindings? Binding
    {
        get => _binding;
        set => _binding = value;
    }

    public List<InputStyle> DeviceInputStyle
    {
        get => _deviceInputStyle;
        set => _deviceInputStyle = value;
    }

    public bool HasDeviceInputStyle(InputStyle inputStyle) => _deviceInputStyle.Contains(inputStyle);
}

/// <summary>Bindings that can be limited to one type of menu context.</summary>
[Storable]
public sealed class BindingRuleInputStyleMenuContext : BindingRuleInputStyle
{
    /// <summary>Class name of the context, without its namespace. Empty for any.</summary>
    [Authored]
    internal string _contextTypeName = "";

    public string ContextTypeName
    {
        get => _contextTypeName;
        set => _contextTypeName = value;
    }
}
