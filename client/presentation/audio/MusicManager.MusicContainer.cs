public sealed partial class MusicManager
{
    /// <summary>One or more clips of music, and the position at which they were interrupted.</summary>
    public sealed class MusicContainer(List<SoundClip> audioClips, SoundGroup? audioMixerGroup, bool shouldLoop, bool chooseRandom)
    {
        private SoundClip? _lastClip;

        public List<SoundClip> AudioClips => audioClips;
        public SoundGroup? AudioMixerGroup => audioMixerGroup;

        /// <summary>Whether the music plays until it is removed.</summary>
        public bool ShouldLoop => shouldLoop;

        public int CurrentMusicIndex { get; private set; }

        /// <summary>Position from which the clip resumes, in seconds.</summary>
        public float ClipStopTime { get; set; }

        internal bool IsLastClip => CurrentMusicIndex >= audioClips.Count - 1;

        /// <summary>Returns the interrupted clip. If there is none, chooses the next clip or a random one.</summary>
        internal SoundClip GetAudioClip()
        {
            if (ClipStopTime > 0f && _lastClip != null)
                return _lastClip;
            int index = !chooseRandom && CurrentMusicIndex < audioClips.Count ? CurrentMusicIndex : SharedRandom.Range(0, audioClips.Count);
            _lastClip = audioClips[index];
            return _lastClip;
        }

        internal void NotifyEndOfPlay()
        {
            CurrentMusicIndex = (CurrentMusicIndex + 1) % audioClips.Count;
            ClipStopTime = 0f;
        }
    }
}
