/*
 * Holds the GLSL sources of the drawing and blur programs and turns them into linked programs. All
 * of them share one vertex stage and differ in the fragment stage. LinkPictures goes through Link
 * and then looks up the uniforms that Apply sends, while the blur program is linked directly.
 * Uniforms are found by name and attributes by location, so a change in a source has to be
 * repeated where the C# code names or numbers it.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace desktop;

internal sealed unsafe partial class GlGpu
{
    /// <summary>
    /// Locations 0 to 2 are those that PrepareVertices fills. The matrix is sent untransposed:
    /// System.Numerics stores it by rows for row vectors, GLSL reads the same memory as columns,
    /// and so matrix times column vector gives the same result.
    /// </summary>
    private const string VertexShader = """
        #version 330 core
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 place;
        layout(location = 2) in vec4 color;
        uniform mat4 transform;
        out vec2 texturePlace;
        out vec4 vertexColor;
        void main()
        {
            texturePlace = place;
            vertexColor = color;
            gl_Position = transform * vec4(position, 1.0);
        }
        """;

    /// <summary>
    /// The tint is multiplied by the texel's alpha before mixing, so a ratio of 1 turns a texel of
    /// alpha 0.5 into half the tint's colour. The range is tested after the vertex colour, whose
    /// alpha therefore counts too. A discarded pixel leaves the stencil untouched as well.
    /// </summary>
    private const string PictureShader = """
        #version 330 core
        in vec2 texturePlace;
        in vec4 vertexColor;
        uniform sampler2D picture;
        uniform vec4 tint;
        uniform vec2 range;
        out vec4 result;
        void main()
        {
            vec4 texel = texture(picture, texturePlace);
            texel.rgb = mix(texel.rgb, tint.rgb * texel.a, tint.a);
            // Without the limits some versions of Mesa's software driver take the texture's coordinates for the colour.
            result = texel * clamp(vertexColor, 0.0, 1.0);
            if (result.a < range.x || result.a > range.y) discard;
        }
        """;

    /// <summary>Mixes two texels only where a pixel lies on their border, by how much of it lies in each. The texture needs linear filtering.</summary>
    private const string EnlargingShader = """
        #version 330 core
        in vec2 texturePlace;
        in vec4 vertexColor;
        uniform sampler2D picture;
        out vec4 result;
        void main()
        {
            vec2 size = vec2(textureSize(picture, 0)), place = texturePlace * size, border = floor(place + 0.5);
            result = texture(picture, (border + clamp((place - border) / fwidth(place), -0.5, 0.5)) / size) * vertexColor;
        }
        """;

    /// <summary>
    /// Averages four samples on the diagonals around the place, offset (a, b) and its three mirror
    /// images. The vertex colour has no influence.
    /// </summary>
    private const string BlurShader = """
        #version 330 core
        in vec2 texturePlace;
        in vec4 vertexColor;
        uniform sampler2D picture;
        uniform vec2 offset;
        out vec4 result;
        void main()
        {
            vec2 other = vec2(offset.x, -offset.y);
            result = 0.25 * (texture(picture, texturePlace + offset) + texture(picture, texturePlace - offset)
                + texture(picture, texturePlace + other) + texture(picture, texturePlace - other));
        }
        """;

    private sealed class PictureProgram
    {
        public uint Id;
        /// <summary>
        /// A location is -1 where the shader lacks the uniform, as the enlarging one lacks tint and
        /// range. OpenGL silently ignores values sent to -1.
        /// </summary>
        public int Transform, Tint, Range;
        /// <summary>
        /// The matrix last sent to this program. Uniforms belong to their program, so each one
        /// remembers its own; null makes the first draw send it.
        /// </summary>
        public Matrix4x4? Shown;
    }

    private PictureProgram LinkPictures(string shader)
    {
        uint id = Link(VertexShader, shader);
        return new PictureProgram
        {
            Id = id,
            Transform = gl_.GetUniformLocation(id, "transform"),
            Tint = gl_.GetUniformLocation(id, "tint"),
            Range = gl_.GetUniformLocation(id, "range"),
        };
    }

    /// <summary>
    /// Throws with the driver's log if a stage doesn't compile or the two don't fit together.
    /// </summary>
    private uint Link(string vertexShader, string fragmentShader)
    {
        uint program = gl_.CreateProgram();
        foreach ((ShaderType type, string source) in new[] { (ShaderType.VertexShader, vertexShader), (ShaderType.FragmentShader, fragmentShader) })
        {
            uint shader = gl_.CreateShader(type);
            gl_.ShaderSource(shader, source);
            gl_.CompileShader(shader);
            if (gl_.GetShader(shader, ShaderParameterName.CompileStatus) == 0) throw new InvalidOperationException(gl_.GetShaderInfoLog(shader));
            gl_.AttachShader(program, shader);
            // Only marks the shader: it lives on for as long as it's attached to the program.
            gl_.DeleteShader(shader);
        }
        gl_.LinkProgram(program);
        if (gl_.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidOperationException(gl_.GetProgramInfoLog(program));
        return program;
    }
}
