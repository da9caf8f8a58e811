using Vehicle;

namespace Zorvik.UI.RaceHUD;

/// <summary>Shows the running order in the part of a shared screen that has no player.</summary>
public sealed class RaceOrderPanel : Component
{
    /// <summary>In seconds.</summary>
    private const float Period = 0.5f;

    [Authored]
    internal List<Label> _names = [];

    [Authored]
    internal Color _player = Color.White;

    [Authored]
    internal Color _rival = Color.White;

    private readonly List<Actor?> _shown = [];
    private float _wait;

    protected override void OnFrame()
    {
        if ((_wait -= Clock.FrameTime) > 0f || GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode { Ranking: { } ranking })
            return;
        _wait = Period;
        for (int i = 0; i < _names.Count; i++)
        {
            Actor? car = i < ranking.SortedActors.Count ? ranking.SortedActors[i] : null;
            // The parent also contains the position.
            _names[i].Transform.Parent!.SceneObject.SetActive(car is not null);
            while (_shown.Count <= i)
                _shown.Add(null);
            if (car is null || ReferenceEquals(_shown[i], car))
                continue;
            _shown[i] = car;
            _names[i].Text = Label.WithoutTags(car.Nickname);
            _names[i].Color = car.ActorType == ActorType.RacePlayer ? _player : _rival;
        }
    }
}
