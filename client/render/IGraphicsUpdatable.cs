namespace Zorvik.Rendering;

/// <summary>Belongs to a car's look, and hears when the car was built anew.</summary>
public interface IGraphicsUpdatable
{
    void RegisterToUpdater();
    void UpdateGraphics();
    void UnregisterFromUpdater();
}
