using Zorvik.Common;

namespace Zorvik.Vehicle;

/// <summary>The sounds of a door or bonnet.</summary>
public sealed class PartSoundPack : DataAsset
{
    [Authored]
    internal SoundSource _open = null!;

    [Authored]
    internal SoundSource _closeLow = null!;

    [Authored]
    internal SoundSource _closeMedium = null!;

    [Authored]
    internal SoundSource _closeHigh = null!;
}

/// <summary>How fast the handle of a closing door or bonnet must move for the medium and the loud sound, in metres per second.</summary>
public sealed class PartOpenerSoundSettings : DataAsset
{
    [Authored]
    internal float _medSoundSpeedLimit = 1f;

    [Authored]
    internal float _highSoundSpeedLimit = 2f;
}

/// <summary>Plays the sounds of the openers on the same object.</summary>
public sealed class PartOpenerSounds : Component
{
    [Authored]
    internal PartSoundPack _leftDoorSoundPack = null!;

    [Authored]
    internal PartSoundPack _rightDoorSoundPack = null!;

    [Authored]
    internal PartSoundPack _hoodSoundPack = null!;

    [Authored]
    internal PartOpenerSoundSettings _soundSettings = null!;

    public SoundGroup? AudioMixerGroup { get; set; }

    protected override void OnEnable()
    {
        foreach (PartOpener opener in GetComponents<PartOpener>())
        {
            opener.PartOpenedEvent += OnPartOpened;
            opener.PartClosedEvent += OnPartClosed;
        }
    }

    protected override void OnDisable()
    {
        foreach (PartOpener opener in GetComponents<PartOpener>())
        {
            opener.PartOpenedEvent -= OnPartOpened;
            opener.PartClosedEvent -= OnPartClosed;
        }
    }

    private void OnPartOpened(PartOpener.OpenablePart part, float speed) => Play(FindPack(part)._open);

    private void OnPartClosed(PartOpener.OpenablePart part, float speed)
    {
        PartSoundPack sounds = FindPack(part);
        Play(
            speed < _soundSettings._medSoundSpeedLimit ? sounds._closeLow
            : speed < _soundSettings._highSoundSpeedLimit ? sounds._closeMedium
            : sounds._closeHigh
        );
    }

    private void Play(SoundSource sound) => AudioSoundManager.Instance.PlayAudioSource(sound, SceneObject, mixerGroup: AudioMixerGroup);

    private PartSoundPack FindPack(PartOpener.OpenablePart part) =>
        part switch
        {
            PartOpener.OpenablePart.LeftDoor => _leftDoorSoundPack,
            PartOpener.OpenablePart.RightDoor => _rightDoorSoundPack,
            PartOpener.OpenablePart.EngineHood => _hoodSoundPack,
            _ => throw new ArgumentOutOfRangeException(nameof(part), "Unknown enum value"),
        };
}
