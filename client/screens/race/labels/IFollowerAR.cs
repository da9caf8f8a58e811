/// <summary>Shows one or more drivers behind the player.</summary>
public interface IFollowerAR
{
    SceneObject SceneObject { get; }

    void Init(RacerView renderView);
    void Activate();
    void Deactivate();
}
