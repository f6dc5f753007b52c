using Silk.NET.OpenGL;

namespace desktop;

internal sealed unsafe partial class GlGpu
{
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

    private const string FragmentShader = """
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
            result = texel * vertexColor;
            if (result.a < range.x || result.a > range.y) discard;
        }
        """;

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
            gl_.DeleteShader(shader);
        }
        gl_.LinkProgram(program);
        if (gl_.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidOperationException(gl_.GetProgramInfoLog(program));
        return program;
    }
}
