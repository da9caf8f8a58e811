public sealed partial class MusicManager
{
    /// <summary>A wish for music: one or more clips, and where the wish was left when another came over it.</summary>
    public sealed class MusicContainer(List<SoundClip> audioClips, SoundGroup? audioMixerGroup, bool shouldLoop, bool chooseRandom)
    {
        private SoundClip? _leftClip;

        public List<SoundClip> AudioClips => audioClips;
        public SoundGroup? AudioMixerGroup => audioMixerGroup;

        /// <summary>Plays until somebody takes it away.</summary>
        public bool ShouldLoop => shouldLoop;

        public int CurrentMusicIndex { get; private set; }

        /// <summary>Seconds into the clip at which it goes on.</summary>
        public float ClipStopTime { get; set; }

        internal bool IsLastClip => CurrentMusicIndex >= audioClips.Count - 1;

        /// <summary>The clip that was left in the middle, or the next one.</summary>
        internal SoundClip GetAudioClip()
        {
            if (ClipStopTime > 0f && _leftClip != null) return _leftClip;
            int index = !chooseRandom && CurrentMusicIndex < audioClips.Count ? CurrentMusicIndex : SharedRandom.Range(0, audioClips.Count);
            return _leftClip = audioClips[index];
        }

        internal void NotifyEndOfPlay()
        {
            CurrentMusicIndex = (CurrentMusicIndex + 1) % audioClips.Count;
            ClipStopTime = 0f;
        }
    }
}
