namespace Zorvik.Serialization;

/// <summary>Does nothing. A placeholder for scenes that need some component.</summary>
public sealed class DummyComponent : Component;
