using System.Diagnostics;
using System.Threading;
using lumet.host;
using lumet.tarn.util;

namespace desktop;

/// <summary>
/// Mixes all sounds into one stereo stream, which the speaker fetches. Without a sound device the clock runs on, so that
/// sounds still end.
/// </summary>
internal sealed class Mixer : IAudio
{
    public const int Rate = 44100;

    private readonly Lock lock_ = new();
    private readonly List<Sound> playing_ = [];
    private long silentSince_ = Stopwatch.GetTimestamp();

    private sealed class Sound(Mixer mixer, Samples samples) : ISound
    {
        /// <summary>
        /// Seconds of fading: of a tune that stops, of one that gives way to a jingle or comes back, and of all other sounds, just so that they don't
        /// click.
        /// </summary>
        private const float FarewellFade = 1.2f, TuneFade = 0.25f, ShortFade = 0.015f;

        private double place_;
        // A sound that was stopped leaves: it's still heard while it fades out.
        private bool playing_, leaves_;
        private float volume_ = 1, pitch_ = 1, level_;
        // An effect that begins again while it's heard would click, as its sound jumps from the last sample heard to the first one. So the jump is faded out:
        // step_ is its size, and stepLeft_ the part of it that's left.
        private bool beginsAgain_;
        private (float Left, float Right) last_, step_;
        private float stepLeft_;

        public bool Loop { get; set; }

        public float Volume
        {
            get => volume_;
            set => volume_ = Math.Clamp(value, 0, 1);
        }

        public float Pitch
        {
            get => pitch_;
            set => pitch_ = Math.Clamp(value, 0.05f, 20);
        }

        public double Length => (double)samples.Length / samples.Rate;

        public double Time
        {
            get
            {
                lock (mixer.lock_)
                {
                    mixer.RunSilently();
                    return place_ / samples.Rate;
                }
            }
            set
            {
                lock (mixer.lock_)
                {
                    place_ = Math.Clamp(Math.Round(value * samples.Rate), 0, samples.Length);
                    beginsAgain_ = !Loop && (playing_ || leaves_);
                    if (mixer.Available) samples.Prepare((int)place_);
                }
            }
        }

        public bool Playing
        {
            get
            {
                lock (mixer.lock_)
                {
                    mixer.RunSilently();
                    return playing_;
                }
            }
        }

        public void Play()
        {
            lock (mixer.lock_)
            {
                mixer.RunSilently();
                if (!playing_ && !leaves_)
                {
                    mixer.playing_.Add(this);
                    stepLeft_ = 0;
                }
                // A sound that starts at its beginning isn't faded in.
                if (!playing_) level_ = place_ > 0 || mixer.Muted ? 0 : volume_;
                (playing_, leaves_) = (true, false);
            }
        }

        public void Stop()
        {
            lock (mixer.lock_)
            {
                leaves_ |= playing_ && mixer.Available;
                if (!leaves_) mixer.playing_.Remove(this);
                playing_ = false;
            }
        }

        /// <summary>Ends the sound at once, as when it can't be read any further.</summary>
        public void Break() => playing_ = leaves_ = false;

        public void Dispose()
        {
            lock (mixer.lock_)
            {
                mixer.playing_.Remove(this);
                Break();
            }
            samples.Dispose();
        }

        private double Step => (double)samples.Rate / Rate * pitch_;

        /// <summary>Whether the sound goes on. Past its end a loop begins again, and any other sound is over.</summary>
        private bool GoesOn()
        {
            if (place_ < samples.Length) return true;
            bool goesOn = Loop && samples.Length > 0;
            place_ = goesOn ? place_ % samples.Length : 0;
            playing_ &= goesOn;
            leaves_ &= goesOn;
            return goesOn;
        }

        /// <summary>Adds this sound to the stream; false when it has ended.</summary>
        public bool Mix(Span<float> stereo)
        {
            double step = Step;
            float aim = leaves_ || mixer.Muted ? 0 : volume_, glide = 1 / (Rate * (!Loop ? ShortFade : leaves_ ? FarewellFade : TuneFade));
            // A tune that is silent stands still, and goes on from there later.
            if (Loop && !leaves_ && aim == 0 && level_ == 0) return true;
            for (int i = 0; i < stereo.Length; i += 2, place_ += step)
            {
                level_ += Math.Clamp(aim - level_, -glide, glide);
                if (leaves_ && level_ <= 0) return leaves_ = false;
                if (!GoesOn()) return false;
                int frame = (int)place_;
                if (samples.IsSeeking && !samples.Holds(frame)) return true;
                float part = (float)(place_ - frame);
                (float left, float right) = samples.At(frame);
                // The last sample of a block isn't blended with the one after it: that would load the next block too soon.
                (float nextLeft, float nextRight) = part > 0 && samples.Holds(frame + 1) ? samples.At(frame + 1) : (left, right);
                (left, right) = (level_ * (left + part * (nextLeft - left)), level_ * (right + part * (nextRight - right)));
                if (beginsAgain_) (beginsAgain_, step_, stepLeft_) = (false, (last_.Left - left, last_.Right - right), 1);
                last_ = (left + stepLeft_ * step_.Left, right + stepLeft_ * step_.Right);
                stepLeft_ = Math.Max(0, stepLeft_ - glide);
                stereo[i] += last_.Left;
                stereo[i + 1] += last_.Right;
            }
            return true;
        }

        /// <summary>Moves the sound on by these seconds, when there's no device to play it; false when it has ended.</summary>
        public bool Skip(double seconds)
        {
            place_ += seconds * Rate * Step;
            return GoesOn();
        }
    }

    /// <summary>Whether a sound device fetches the stream.</summary>
    public bool Available { get; set; }

    public bool Muted { get; set; }

    public bool RunsAhead { get; set; }

    public ISound Load(ReadOnlySpan<byte> wavOrOgg) => new Sound(this, Samples.Read(wavOrOgg));

    /// <summary>Called by the device's own thread.</summary>
    public void Mix(Span<float> stereo)
    {
        lock (lock_) MixAll(stereo);
    }

    private void MixAll(Span<float> stereo)
    {
        stereo.Clear();
        for (int i = playing_.Count - 1; i >= 0; i--)
        {
            try
            {
                if (playing_[i].Mix(stereo)) continue;
            }
            catch (Exception e)
            {
                // This runs on the device's own thread, where an exception would end the program.
                playing_[i].Break();
                Log.Error("A sound broke off.", e);
            }
            playing_.RemoveAt(i);
        }
        foreach (ref float sample in stereo) sample = Math.Clamp(sample, -1, 1);
    }

    // Without a device: moves the sounds on by the time that has passed since the last call.
    private void RunSilently()
    {
        if (Available) return;
        long now = Stopwatch.GetTimestamp();
        double seconds = Stopwatch.GetElapsedTime(silentSince_, now).TotalSeconds;
        silentSince_ = now;
        playing_.RemoveAll(sound => !sound.Skip(seconds));
    }
}
