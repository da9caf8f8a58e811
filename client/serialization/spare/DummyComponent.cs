namespace Zorvik.Serialization;

/// <summary>Does nothing: it keeps a place where a scene needs some component.</summary>
public sealed class DummyComponent : Component;
