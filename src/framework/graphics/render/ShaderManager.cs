namespace lumet.tarn.ui;

/// <summary>The shader variants that were needed so far, by name.</summary>
public sealed class ShaderManager
{
    private static readonly ShaderManager instance_ = new();
    private readonly Dictionary<string, Shader> shaders_ = [];

    public static ShaderManager GetInstance() => instance_;

    public Shader? Find(string name) => shaders_.GetValueOrDefault(name);

    public void Regist(Shader shader) => shaders_[shader.Name] = shader;
}
