/// <summary>Plays single clips on the <see cref="ClipPlayer"/> of its object, and adds those that are missing there.</summary>
public sealed class AnimationPlayer : Component
{
    private ClipPlayer? _anim;

    public void Play(AnimationClip clip)
    {
        if (_anim == null) _anim = GetComponent<ClipPlayer>();
        if (_anim == null) return;
        if (_anim[clip.Name] is null) _anim.AddClip(clip, clip.Name);
        _anim.Play(clip.Name);
    }
}
