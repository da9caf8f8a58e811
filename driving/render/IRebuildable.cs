namespace Zorvik.Rendering;

/// <summary>An object whose visible parts can be replaced, such as a car.</summary>
public interface IRebuildable
{
    /// <summary>Raised when they have been replaced.</summary>
    event Action UpdateGraphics;
}
