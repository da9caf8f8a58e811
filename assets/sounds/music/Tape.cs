namespace Zorvik.Assets.Sounds;

/// <summary>A stereo recording that loops. Sounds that ring beyond its end continue at its beginning.</summary>
internal sealed class Tape(int length)
{
    private readonly float[] _left = new float[length];
    private readonly float[] _right = new float[length];

    /// <param name="pan">-1 for left, 1 for right.</param>
    public void AddSound(Wave sound, int at, float gain, float pan)
    {
        // Equal power, so that a sound is as loud at the side as in the middle.
        (float right, float left) = MathF.SinCos((pan + 1f) * MathF.PI / 4f);
        left *= gain;
        right *= gain;
        ReadOnlySpan<float> samples = sound.Samples;
        for (int i = 0, place = at % length; i < samples.Length; i++)
        {
            _left[place] += samples[i] * left;
            _right[place] += samples[i] * right;
            if (++place == length)
                place = 0;
        }
    }

    public void Mix(Tape other, float gain)
    {
        for (int i = 0; i < length; i++)
        {
            _left[i] += other._left[i] * gain;
            _right[i] += other._right[i] * gain;
        }
    }

    /// <summary>Briefly lowers the volume at each of the times, to make room for the drum.</summary>
    public void Duck(IEnumerable<int> moments, float depth, int samples)
    {
        foreach (int moment in moments)
        {
            for (int i = 0; i < samples; i++)
            {
                float way = (float)i / samples;
                float level = 1f - depth * (1f - way) * (1f - way) * Math.Min(1f, i / 100f);
                int place = (moment + i) % length;
                _left[place] *= level;
                _right[place] *= level;
            }
        }
    }

    /// <summary>Adds echoes that alternate between the sides and get duller.</summary>
    public void Echo(int delay, float share)
    {
        float[] left = new float[length];
        float[] right = new float[length];
        float darkLeft = 0f;
        float darkRight = 0f;
        for (int i = 0; i < length * 2; i++)
        {
            int now = i % length;
            int before = (now - delay + length) % length;
            darkLeft += 0.35f * (_left[before] * 0.7f + _right[before] * 0.3f + right[before] - darkLeft);
            darkRight += 0.35f * (left[before] - darkRight);
            left[now] = darkLeft * share;
            right[now] = darkRight * (share + 0.25f);
        }
        for (int i = 0; i < length; i++)
        {
            _left[i] += left[i];
            _right[i] += right[i];
        }
    }

    /// <summary>Adds reverb.</summary>
    /// <param name="hold">The fraction that is reflected each time; near 1 it sounds like a cathedral.</param>
    public void Room(float share, float hold = 0.8f)
    {
        float[] left = Room(_left, hold, 0);
        float[] right = Room(_right, hold, 23);
        for (int i = 0; i < length; i++)
        {
            _left[i] += (left[i] + right[i] * 0.3f) * share;
            _right[i] += (right[i] + left[i] * 0.3f) * share;
        }
    }

    /// <summary>Removes inaudibly low frequencies, compresses peaks, and sets the overall loudness.</summary>
    /// <param name="loudness">Root mean square of the samples before the peaks are compressed.</param>
    public SoundClip ToClip(string name, float loudness)
    {
        float strength = 0f;
        foreach (float[] channel in new[] { _left, _right })
        {
            RemoveRumble(channel);
            foreach (float sample in channel)
                strength += sample * sample / (2f * length);
        }
        float gain = loudness / MathF.Sqrt(strength);
        float[] both = new float[length * 2];
        for (int i = 0; i < length; i++)
        {
            both[i * 2] = Compress(_left[i] * gain);
            both[i * 2 + 1] = Compress(_right[i] * gain);
        }
        return new SoundClip(name, both, channels: 2, Wave.Rate);
    }

    /// <summary>Compresses loud samples, so that all samples stay between -1 and 1.</summary>
    private static float Compress(float sample)
    {
        const float knee = 0.5f;
        const float most = 0.95f;
        float size = MathF.Abs(sample);
        return size <= knee ? sample : MathF.CopySign(knee + (most - knee) * MathF.Tanh((size - knee) / (most - knee)), sample);
    }

    private static void RemoveRumble(float[] channel)
    {
        const float share = MathF.Tau * 28f / Wave.Rate;
        float low = 0f;
        foreach (float sample in channel)
            low += share * (sample - low);
        for (int i = 0; i < channel.Length; i++)
        {
            low += share * (channel[i] - low);
            channel[i] -= low;
        }
    }

    /// <summary>Returns the reverb of a channel: the echoes of six walls, which are then diffused.</summary>
    private float[] Room(float[] dry, float hold, int offset)
    {
        float[] wet = new float[length];
        foreach (int wall in new[] { 1687, 1601, 2053, 2251, 1949, 1307 })
        {
            float[] line = new float[wall + offset];
            float dark = 0f;
            for (int i = 0, at = 0; i < length * 2; i++)
            {
                int now = i % length;
                float back = line[at];
                dark += 0.45f * (back - dark);
                line[at] = dry[now] + dark * hold;
                if (i >= length)
                    wet[now] += back / 6f;
                if (++at == line.Length)
                    at = 0;
            }
        }
        foreach (int grain in new[] { 605, 241 })
            Scatter(wet, grain + offset);
        return wet;
    }

    private static void Scatter(float[] sound, int grain)
    {
        const float share = 0.5f;
        float[] line = new float[grain];
        float[] dry = [.. sound];
        for (int i = 0, at = 0; i < dry.Length * 2; i++)
        {
            float back = line[at];
            float fed = dry[i % dry.Length] + back * share;
            line[at] = fed;
            sound[i % dry.Length] = back - fed * share;
            if (++at == grain)
                at = 0;
        }
    }
}
