/// <summary>Plays a clip on the <see cref="ClipPlayer"/> of the same object. A missing clip is added first.</summary>
public sealed class AnimationPlayer : Component
{
    private ClipPlayer? _anim;

    public void Play(AnimationClip clip)
    {
        if (_anim == null)
            _anim = GetComponent<ClipPlayer>();
        if (_anim == null)
            return;
        if (_anim[clip.Name] is null)
            _anim.AddClip(clip, clip.Name);
        _anim.Play(clip.Name);
    }
}
