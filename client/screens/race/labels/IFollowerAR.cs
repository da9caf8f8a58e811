/// <summary>A label that shows the driver behind the player.</summary>
public interface IFollowerAR
{
    SceneObject SceneObject { get; }

    void Init(RacerView renderView);
    void Activate();
    void Deactivate();
}
