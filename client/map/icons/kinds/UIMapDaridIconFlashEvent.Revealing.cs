using System.Collections;
using Zorvik.Common;
using Zorvik.Common.Player;

namespace Zorvik.UI;

// Reveals the event. Random images are shown in quick succession before the actual ones appear.
public sealed partial class UIMapDaridIconFlashEvent
{
    public delegate void RevealFinished();

    // In seconds.
    [Authored]
    internal float _revealDuration = 3f;

    [Authored]
    internal float _showMenuDelay = 1f;

    /// <summary>Seconds between two images, depending on the progress of the reveal from 0 to 1.</summary>
    [Authored]
    internal AnimationCurve _swapEase = new();

    [Authored]
    internal SceneObject? _fxPermanent;

    [Authored]
    internal SceneObject? _fxFinish;

    [Authored]
    internal ParticleSystem? _particles;

    [Authored]
    internal SoundFXs _soundFXs = new();

    private bool _isRevealing;

    public void Reveal(RevealFinished callback) => StartRoutine(RevealRoutine(callback));

    /// <summary>Replaces the background with a random one. The race mode's image stays as it is.</summary>
    public void SelectRandomSprites(ref Sprite? raritySprite, ref Sprite? raceModeSprite)
    {
        if (Sprites?.DailySpriteInfos.DailySpriteInfos is { Count: > 0 } all)
            raritySprite = all[SharedRandom.Range(0, all.Count)].SpriteNormal;
    }

    public void MarkAsRevealed()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player || Event is not { } daily)
            return;
        player.FlashEventsProfile.MarkAsRevealed(daily.UniqueID);
        QuorPlayerHelper.UploadProfilesPooled(ProfileUploadFlags.Player, ignoreDirty: false, callback: null);
        _isRevealed = true;
    }

    public override void ShowCloseFadeGroup(bool enable)
    {
        base.ShowCloseFadeGroup(enable);
        if (!enable)
            return;
        if (_fxPermanent != null)
            _fxPermanent.SetActive(false);
        if (_fxFinish != null)
            _fxFinish.SetActive(false);
    }

    /// <summary>Lets the player start the reveal again if hiding the icon has interrupted it.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        if (!_isRevealing)
            return;
        _isRevealing = false;
        if (_fxPermanent != null)
            _fxPermanent.SetActive(false);
        if (ButtonNormal is { } button)
            button.Interactable = true;
        UpdateSprites();
    }

    private IEnumerator RevealRoutine(RevealFinished callback)
    {
        _isRevealing = true;
        if (_fxPermanent != null)
            _fxPermanent.SetActive(true);
        var icons = new ShuffleBag<Sprite?>([_iconSprites.Duel, _iconSprites.Derby, _iconSprites.Checkpoint, _iconSprites.Radar]);
        List<DaridIconParameters.DailySoloSpriteInfos> sprites = Sprites?.DailySpriteInfos.DailySpriteInfos ?? [];
        var backgrounds = new ShuffleBag<DaridIconParameters.DailySoloSpriteInfos>(sprites);
        if (ButtonNormal is { } button)
            button.Interactable = false;
        _icon.SceneObject.SetActive(true);
        float elapsed = 0f;
        float swap = 0f;
        while (elapsed < _revealDuration)
        {
            float interval = _swapEase.Evaluate(elapsed / _revealDuration);
            if (swap > interval)
            {
                if (sprites.Count > 0)
                    _imageButtonNormal.Sprite = backgrounds.GetNext().SpriteNormal;
                _icon.Sprite = icons.GetNext();
                swap -= interval;
                Play(_soundFXs._iconSwap);
            }
            elapsed += Clock.FrameTime;
            swap += Clock.FrameTime;
            yield return null;
        }
        MarkAsRevealed();
        if (_fxFinish != null)
            _fxFinish.SetActive(true);
        if (_particles != null)
        {
            _particles.SceneObject.SetActive(true);
            _particles.Play();
        }
        Play(_soundFXs._reveal1);
        Play(_soundFXs._reveal2);
        _isRevealing = false;
        UpdateSprites();
        if (ButtonNormal is { } free)
            free.Interactable = true;
        yield return new WaitSeconds(_showMenuDelay);
        Play(_soundFXs._menuFadeIn);
        callback();
    }

    private void Play(SoundSource? template)
    {
        if (template != null)
            AudioSoundManager.Instance.PlayAudioSource(template, _icon.SceneObject);
    }

    [Storable]
    public sealed class SoundFXs
    {
        [Authored]
        internal SoundSource? _iconSwap;

        [Authored]
        internal SoundSource? _reveal1;

        [Authored]
        internal SoundSource? _reveal2;

        [Authored]
        internal SoundSource? _menuFadeIn;
    }
}
