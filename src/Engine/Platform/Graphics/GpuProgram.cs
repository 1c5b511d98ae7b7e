using System.Numerics;
using System.Reflection;
using System.Text;
using Raylib_cs;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>
/// A pair of shaders with its settings by name. Shared pieces of code are pulled in by #include lines. It is compiled when it is
/// first used, since each takes a megabyte where there is no graphics card.
/// </summary>
/// <param name="defined">Words that the shaders ask for with #ifdef.</param>
public sealed unsafe class GpuProgram(string vertexFile, string fragmentFile, params string[] defined) : IDisposable
{
    private readonly Dictionary<string, int> places = [];

    /// <summary>Also keeps a refusal, so that each program is compiled once and not for every picture.</summary>
    private readonly Lazy<uint> id = new(() => Compile(vertexFile, fragmentFile, defined));

    /// <exception cref="InvalidOperationException">The driver refuses it.</exception>
    public GpuProgram Use()
    {
        Rlgl.EnableShader(id.Value);
        return this;
    }

    /// <summary>Switches all programs off, as raylib's own drawing expects it.</summary>
    public static void UseNone() => Rlgl.DisableShader();

    public GpuProgram Set(string name, int value) => Set(name, &value, ShaderUniformDataType.Int, 1);

    public GpuProgram Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float, 1);

    public GpuProgram Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2, 1);

    public GpuProgram Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3, 1);

    public GpuProgram Set(string name, Vector4 value) => Set(name, &value, ShaderUniformDataType.Vec4, 1);

    /// <summary>The cover of a colour is left out: shaders take it as a number of its own.</summary>
    public GpuProgram Set(string name, Color value) => Set(name, new Vector3(value.R, value.G, value.B));

    public GpuProgram Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            return Set(name, first, ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>Our matrices multiply rows from the left, the shaders' columns from the right, hence the transposing.</summary>
    public GpuProgram Set(string name, Matrix4x4 value)
    {
        Rlgl.SetUniformMatrix(Place(name), Matrix4x4.Transpose(value));
        return this;
    }

    public GpuProgram Bind(string name, GpuTexture texture, int slot) => Bind(name, texture.Id, slot);

    public GpuProgram Bind(string name, uint texture, int slot)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        return Set(name, slot);
    }

    public void Dispose()
    {
        if (id.IsValueCreated)
            Rlgl.UnloadShaderProgram(id.Value);
    }

    private static uint Compile(string vertexFile, string fragmentFile, string[] defined)
    {
        string added = string.Concat(defined.Select(static word => $"\n#define {word}"));
        uint compiled;
        fixed (byte* vertex = Prepare(vertexFile, added), fragment = Prepare(fragmentFile, added))
            compiled = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
        return compiled != 0 && compiled != Rlgl.GetShaderIdDefault() ? compiled
            : throw new InvalidOperationException(
                $"the graphics driver cannot draw it, but a newer one may. This is {NativeLog.Renderer}; it refuses {fragmentFile}.");
    }

    private GpuProgram Set(string name, void* value, ShaderUniformDataType type, int count)
    {
        Rlgl.SetUniform(Place(name), value, (int)type, count);
        return this;
    }

    private int Place(string name)
    {
        if (places.TryGetValue(name, out int place))
            return place;
        fixed (byte* text = Encoding.UTF8.GetBytes(name + '\0'))
            place = Rlgl.GetLocationUniform(id.Value, (sbyte*)text);
        return places[name] = place;
    }

    /// <summary>The version has to stay in the first line of a shader.</summary>
    private static byte[] Prepare(string file, string added)
    {
        string code = Read(file);
        int end = code.IndexOf('\n');
        return Encoding.UTF8.GetBytes(code.Insert(end, added) + '\0');
    }

    private static string Read(string file)
    {
        using Stream stream = Assembly.GetExecutingAssembly().GetManifestResourceStream(file)
            ?? throw new FileNotFoundException($"There is no shader file {file}.");
        using StreamReader reader = new(stream);
        IEnumerable<string> lines = reader.ReadToEnd().Split('\n').Select(line =>
            line.StartsWith("#include ", StringComparison.Ordinal) ? Read(line[9..].Trim()) : line);
        return string.Join('\n', lines);
    }
}
