namespace Zorvik.Rendering;

/// <summary>A visual component of a car that is notified when the car has been rebuilt.</summary>
public interface IGraphicsUpdatable
{
    void RegisterToUpdater();
    void UpdateGraphics();
    void UnregisterFromUpdater();
}
