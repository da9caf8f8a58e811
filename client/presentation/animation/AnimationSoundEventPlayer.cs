/// <summary>Plays the sounds that an animation requests. A new sound ends the current one, unless both have the same template.</summary>
public sealed class AnimationSoundEventPlayer : Component
{
    private const float FadeTime = 0.5f;
    private const int NoLayer = -1;

    private Animator? _targetAnimator;
    private AnimationSoundEventSlave? _targetSlave;
    private AnimationSoundEventStateMachine[] _targetStateMachines = [];
    private SoundSource? _current;
    private int _currentLayerIndex = NoLayer;

    protected override void OnWake()
    {
        _targetAnimator = FindAnimator();
        if (_targetAnimator is null)
            return;
        _targetSlave = _targetAnimator.SceneObject.AddComponent<AnimationSoundEventSlave>();
        _targetSlave.AnimationSoundEventReceivedAudioSource += OnAnimationSoundEventReceivedAudioSource;
        _targetSlave.AnimationSoundEventReceivedAudioComponent += OnAnimationSoundEventReceivedAudioComponent;
        _targetStateMachines = _targetAnimator.GetBehaviours<AnimationSoundEventStateMachine>();
        foreach (AnimationSoundEventStateMachine state in _targetStateMachines)
        {
            state.StateExit += OnAnimationStateExit;
            state.StateEnter += OnAnimationStateEnter;
        }
    }

    protected override void OnDestroy()
    {
        if (_targetSlave != null)
            Destroy(_targetSlave);
        foreach (AnimationSoundEventStateMachine state in _targetStateMachines)
        {
            state.StateExit -= OnAnimationStateExit;
            state.StateEnter -= OnAnimationStateEnter;
        }
        _targetAnimator = null;
        _targetSlave = null;
        _targetStateMachines = [];
        _current = null;
    }

    private Animator? FindAnimator()
    {
        if (GetComponent<Animator>() is { } own)
            return own;
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i).GetComponent<Animator>() is { } found)
                return found;
        return null;
    }

    private void OnAnimationSoundEventReceivedAudioSource(SoundSource template)
    {
        AudioSoundManager sounds = AudioSoundManager.Instance;
        float weight = GetClipWeight();
        Follow(sounds.PlayAudioSource(template, SceneObject, volumeMultiplier: weight, mixerGroup: AnimationGroup));
    }

    private void OnAnimationSoundEventReceivedAudioComponent(EnhancedAudioComponent component)
    {
        AudioSoundManager sounds = AudioSoundManager.Instance;
        Follow(sounds.PlayAudioSource(component, SceneObject, mixerGroup: AnimationGroup));
    }

    private void OnAnimationStateEnter(int layerIndex) => _currentLayerIndex = layerIndex;

    private void OnAnimationStateExit()
    {
        StopCurrent();
        _current = null;
    }

    private static SoundGroup? AnimationGroup => GameManager.TryGetInstance?.AnimMixer;

    /// <summary>Returns the weight of the current clip, from 0 to 1. The weight decreases while the next clip is blended in.</summary>
    private float GetClipWeight()
    {
        if (_currentLayerIndex == NoLayer)
            return 1f;
        return _targetAnimator?.GetCurrentClip(_currentLayerIndex) is { Clip: not null } current ? current.Weight : 1f;
    }

    private void Follow(SoundSource? played)
    {
        if (played is null)
            return;
        if (_current != null && !AudioSoundManager.HaveSameTemplate(_current, played))
            StopCurrent();
        _current = played;
    }

    private void StopCurrent()
    {
        if (_current != null)
            AudioSoundManager.Instance.TryStopAudioSource(_current, SceneObject, useCrossfade: true, crossfadeTime: FadeTime);
    }
}
