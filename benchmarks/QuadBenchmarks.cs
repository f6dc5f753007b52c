/*
 * Measures the computing of vertices alone, and a whole frame that also draws and presents them
 * through SdlHost. Setup fills the indices once, as they are the same for each material. Both
 * benchmarks advance frame_ and call Fill, which overwrites the one shared vertex array, so a
 * material must be drawn before the next is filled.
 */
using BenchmarkDotNet.Attributes;
using desktop;
using SDL;
using Material = lumet.host.Material;
using Matrix4x4 = System.Numerics.Matrix4x4;

namespace benchmarks;

/// <summary>20,000 textured quads in 8 materials. To compute them must take less than 3 ms; the rest of the frame is mostly the driver's.</summary>
[MemoryDiagnoser]
public class QuadBenchmarks
{
    private const int Quads = 20000, Materials = 8;

    private readonly Vertex[] vertices_ = new Vertex[Quads / Materials * 4];
    private readonly int[] indices_ = new int[Quads / Materials * 6], textures_ = new int[Materials];
    private SdlHost host_ = null!;
    private int frame_;

    [GlobalSetup]
    public void Setup()
    {
        // SDL reads these hints when it starts video and audio, so they are set before the host is
        // made.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        Platform.Host = host_ = new SdlHost("benchmark", (240, 320));
        host_.Window.SetVSync(false);
        byte[] pixels = new byte[64 * 64 * 4];
        Array.Fill<byte>(pixels, 200);
        for (int i = 0; i < Materials; i++) textures_[i] = host_.Gpu.CreateTexture(64, 64, pixels);
        // Two triangles a quad: quad 1 gets 4, 5, 6 and 4, 6, 7.
        for (int i = 0; i < Quads / Materials; i++)
            for (int k = 0; k < 6; k++) indices_[i * 6 + k] = i * 4 + "012023"[k] - '0';
    }

    [GlobalCleanup]
    public void Cleanup() => host_.Dispose();

    private void Fill(int material)
    {
        for (int i = 0; i < Quads / Materials; i++)
        {
            // The materials take turns along q: material 3 has 3, 11, 19 and so on. A higher q
            // gets a lower z, down to 299036 for 19999.
            int q = i * Materials + material;
            float x = q * 37 % 700 + frame_ % 7, y = q * 59 % 900, z = 1498976 - q * 60;
            vertices_[i * 4] = new Vertex(x, y + 16, z, 0, 1, ~0u);
            vertices_[i * 4 + 1] = new Vertex(x + 16, y + 16, z, 1, 1, ~0u);
            vertices_[i * 4 + 2] = new Vertex(x + 16, y, z, 1, 0, ~0u);
            vertices_[i * 4 + 3] = new Vertex(x, y, z, 0, 0, ~0u);
        }
    }

    [Benchmark]
    public void FillOnly()
    {
        frame_++;
        for (int i = 0; i < Materials; i++) Fill(i);
    }

    [Benchmark]
    public void WholeFrame()
    {
        frame_++;
        IGpu gpu = host_.Gpu;
        gpu.SetTarget(0);
        gpu.Clear(0xFF000000, stencil: true);
        // Maps x from 0 to 720, y from 0 to 960 and z from 0 to 1500000 onto -1 to 1.
        var view = new Matrix4x4(2f / 720, 0, 0, 0, 0, 2f / 960, 0, 0, 0, 0, 2f / 1500000, 0, -1, -1, -1, 1);
        for (int i = 0; i < Materials; i++)
        {
            Fill(i);
            gpu.Draw(vertices_, indices_, new Material(textures_[i], Blend.Off), view);
        }
        host_.Window.Present();
    }
}
