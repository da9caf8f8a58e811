namespace Engine;

/// <summary>Values that one renderer sets over those of its materials.</summary>
public sealed class PropertyBlock
{
}
