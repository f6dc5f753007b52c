using System.Numerics;

namespace lumet.tarn.ui;

// The controller's buttons by name. Only the service of a desktop store would tell which are pressed: without it, none is.
public static partial class SteamInputManager
{
    public class Button(string name)
    {
        protected internal bool pulse_;
        protected internal Image? image_;

        public readonly string Name = name;
        public float X, Y;
        public bool State;

        /// <summary>True once after each press.</summary>
        public bool Pulse
        {
            get
            {
                bool pulse = pulse_;
                pulse_ = false;
                return pulse;
            }
            set => pulse_ = value;
        }

        public virtual void Update()
        {
            pulse_ = State = false;
            X = Y = 0;
        }

        public virtual Image? GetImage() => null;

        public static implicit operator bool(Button button) => button.State;

        // Offered, but not used by this game.

        /// <summary>Turns a white sign black, so that it can be seen on white.</summary>
        public static void CreateVisibility(Image img)
        {
            const float white = 0.9f;
            if (img.GetNativePixels(0, 0, img.Width, img.Height) is not { } pixels) return;
            if (Array.Exists(pixels, p => p.W > 0 && (p.X < white || p.Y < white || p.Z < white))) return;
            for (int i = 0; i < pixels.Length; i++)
                if (pixels[i].W > 0) pixels[i] = new Vector4(1 - pixels[i].X, 1 - pixels[i].Y, 1 - pixels[i].Z, pixels[i].W);
            img.SetNativePixels(0, 0, img.Width, img.Height, pixels);
        }
    }

    public sealed class DigialButton(string name) : Button(name)
    {
        public override Image? GetImage() => image_;
        public bool Check() => false;
    }

    public sealed class AnalogButton(string name) : Button(name)
    {
        public override Image? GetImage() => image_;
        public bool Check() => false;
    }

    public static class Buttons
    {
        public static readonly DigialButton Up = new("Up"), Down = new("Down"), Left = new("Left"), Right = new("Right"), SoftL = new("L"), SoftR = new("R"),
            TriggerL = new("TriggerL"), TriggerR = new("TriggerR"), Start = new("Start"), Option = new("Option"), Select = new("A"), Back = new("B"),
            X = new("X"), Y = new("Y");
        public static readonly AnalogButton StickL = new("StickL"), StickR = new("StickR");
    }
}
