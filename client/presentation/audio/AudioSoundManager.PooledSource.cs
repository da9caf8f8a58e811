using System.Collections;

public sealed partial class AudioSoundManager
{
    /// <summary>A source with its own fade. The next call to Play or Stop ends the fade.</summary>
    private sealed class PooledSource
    {
        private readonly float _templateVolume;
        private float _volume;
        private RoutineEx? _fade;

        public PooledSource(SoundSource template, SceneObject parent)
        {
            Source = EngineObject.Clone(template, parent.Transform);
            Source.Transform.LocalPosition = Vector3.Zero;
            _templateVolume = template.Volume;
        }

        public SoundSource Source { get; }
        public bool IsFadingOut { get; private set; }
        public bool IsPlaying => Source.IsPlaying;

        public void Play(float volumeMultiplier, float fadeTime)
        {
            EndFade();
            _volume = Maths.Clamp01(_templateVolume * volumeMultiplier);
            Source.Volume = _volume;
            Source.Play();
            if (fadeTime > 0f)
                _fade = RoutineManager.Start(FadeInSound(fadeTime));
        }

        public void SetVolume(float volume)
        {
            _volume = volume;
            if (_fade is null || _fade.IsDone)
                Source.Volume = volume;
        }

        /// <param name="isLast">Whether the source's object is destroyed once it is silent.</param>
        public void Stop(float fadeTime, bool isLast)
        {
            EndFade();
            if (fadeTime > 0f)
                _fade = RoutineManager.Start(FadeOutSound(fadeTime, isLast));
            else
                StopAndReset(isLast);
        }

        public void EndFade()
        {
            _fade?.Stop();
            IsFadingOut = false;
        }

        private IEnumerator FadeInSound(float time)
        {
            float start = Clock.GameTime;
            float passed = 0f;
            while (passed < time)
            {
                Source.Volume = Maths.Lerp(0f, _volume, passed / time);
                yield return null;
                if (Source == null)
                    yield break;
                passed = Clock.GameTime - start;
            }
            Source.Volume = _volume;
        }

        private IEnumerator FadeOutSound(float time, bool isLast)
        {
            IsFadingOut = true;
            float from = Source.Volume;
            float start = Clock.GameTime;
            float passed = 0f;
            while (passed < time)
            {
                Source.Volume = Maths.Lerp(from, 0f, passed / time);
                yield return null;
                if (Source == null)
                    yield break;
                passed = Clock.GameTime - start;
            }
            IsFadingOut = false;
            StopAndReset(isLast);
        }

        private void StopAndReset(bool isLast)
        {
            Source.Stop();
            Source.Volume = _volume;
            if (isLast)
                EngineObject.Destroy(Source.SceneObject);
        }
    }
}
