namespace Zorvik;

/// <summary>Marks a field that accepts only objects with the given interface. Generic interfaces aren't supported.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ImplementsInterfaceAttribute : Attribute
{
    public ImplementsInterfaceAttribute(Type? interfaceToImplement)
    {
        if (interfaceToImplement is null)
            return;
        if (!interfaceToImplement.IsInterface)
            Log.Error($"{interfaceToImplement.Name} is not an interface");
        else if (interfaceToImplement.IsGenericType)
            Log.Error("Not handling generic interfaces for now");
        else
            InterfaceToImplement = interfaceToImplement;
    }

    public Type? InterfaceToImplement { get; }
}

/// <summary>Marks an enumeration field whose values can be combined.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumFlagsAttribute : Attribute;
