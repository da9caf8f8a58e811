/// <summary>Displays markers for one or more cars behind the player.</summary>
public interface IFollowerAR
{
    SceneObject SceneObject { get; }

    void Init(RacerView renderView);
    void Activate();
    void Deactivate();
}
