namespace Zorvik.UI.Animation;

/// <summary>Delays calls to an animator until it is ready. Only the last waiting trigger and the last waiting integer are set.</summary>
public sealed class AnimatorDelayer : Component
{
    public readonly record struct SetIntParams(string Key, int Number);

    [Authored]
    internal Animator _animator = null!;

    private readonly List<string> _triggers = [];
    private readonly List<SetIntParams> _integers = [];

    public Animator Animator => _animator;

    private bool IsReady => _animator.IsActiveAndEnabled && _animator.IsInitialized;

    public void SetTrigger(string trigger)
    {
        Enabled = true;
        if (!TrySetTrigger(trigger))
            _triggers.Add(trigger);
    }

    public void SetInteger(string key, int number)
    {
        Enabled = true;
        if (!TrySetInteger(key, number))
            _integers.Add(new SetIntParams(key, number));
    }

    public bool TrySetTrigger(string trigger)
    {
        if (!IsReady)
            return false;
        _animator.SetTrigger(trigger);
        return true;
    }

    public bool TrySetInteger(string key, int number)
    {
        if (!IsReady)
            return false;
        _animator.SetInt(key, number);
        return true;
    }

    protected override void OnFrame()
    {
        if (_triggers.Count > 0 && TrySetTrigger(_triggers[^1]))
            _triggers.Clear();
        if (_integers.Count > 0 && TrySetInteger(_integers[^1].Key, _integers[^1].Number))
            _integers.Clear();
        if (_triggers.Count + _integers.Count == 0)
            Enabled = false;
    }
}
