using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>The order in which component types are updated in a step or frame. Types with lower values come first; the default is 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>Information about a component class: its order and the hooks that it overrides.</summary>
internal sealed class ComponentType
{
    private static readonly ConcurrentDictionary<Type, ComponentType> _cache = new();

    public readonly int Order;
    public readonly bool HasStep;
    public readonly bool HasFrame;
    public readonly bool HasLateFrame;
    public readonly bool HasParentChanged;
    public readonly bool HasContacts;

    private ComponentType(Type type)
    {
        Order = type.GetCustomAttribute<FrameOrderAttribute>(inherit: true)?.Order ?? 0;
        HasStep = Overrides("OnPhysicsStep");
        HasFrame = Overrides("OnFrame");
        HasLateFrame = Overrides("OnLateFrame");
        HasParentChanged = Overrides("OnParentChanged");
        HasContacts = Overrides("OnContactStart", typeof(ContactReport)) || Overrides("OnContactStay", typeof(ContactReport));

        bool Overrides(string hook, params Type[] parameters) =>
            type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, parameters)!.DeclaringType
            != typeof(Component);
    }

    public static ComponentType Of(Type type) => _cache.GetOrAdd(type, static type => new ComponentType(type));
}
