/*
 * Keeps one draw list's vertices, extras and indices on the GPU, together with a vertex array that
 * records how shaders read them. The constructor fixes the layout once. Bind runs before the list
 * is drawn: it selects the array, and uploads the data only when the list's version differs from
 * the one stored here. The OpenGL context must be current for each call, Dispose included.
 */
using Silk.NET.OpenGL;

namespace Engine.Desktop.OpenGl;

/// <summary>The GPU's buffers for one camera's list. They are filled again only when the list has changed.</summary>
internal sealed unsafe class GlBuffers : IDisposable
{
    /// <summary>
    /// Attributes 0 to 3 read the vertices, and 4 to 8 read the extras.
    /// </summary>
    private const int FirstExtra = 4;

    private readonly GL _gl;
    private readonly uint _array, _vertices, _extras, _indices;
    /// <summary>
    /// Starts at 0, so a list must have another version by its first Bind, or nothing is uploaded.
    /// </summary>
    private int _version;

    public GlBuffers(GL gl)
    {
        _gl = gl;
        (_array, _vertices, _extras, _indices) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(_array);
        // The vertex array remembers its index buffer, so Bind can fill the indices without
        // binding that buffer again.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);

        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        var size = sizeof(Vertex);
        Attribute(0, 3, 0, size);
        Attribute(1, 2, 12, size);
        // These four bytes are scaled to 0 to 1. They fill offsets 20 to 23, between the two
        // floats from 12 and the float at 24.
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, (uint)size, (void*)20);
        Attribute(3, 1, 24, size);
        for (var i = 0u; i < FirstExtra; i++)
            gl.EnableVertexAttribArray(i);

        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _extras);
        size = sizeof(VertexExtras);
        Attribute(4, 2, 0, size);
        Attribute(5, 2, 8, size);
        Attribute(6, 2, 16, size);
        Attribute(7, 3, 24, size);
        Attribute(8, 4, 36, size);
    }

    public void Bind(DrawList list)
    {
        _gl.BindVertexArray(_array);
        if (_version == list.Version)
            return;
        _version = list.Version;
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        _gl.BufferData(BufferTargetARB.ArrayBuffer, list.Vertices, BufferUsageARB.StreamDraw);
        _gl.BufferData(BufferTargetARB.ElementArrayBuffer, list.Indices, BufferUsageARB.StreamDraw);
        // Attributes that are switched off read a constant, so a list without extras does not read
        // what an earlier upload left in that buffer.
        for (var i = 0u; i < 5; i++)
            if (list.HasExtras)
                _gl.EnableVertexAttribArray(FirstExtra + i);
            else
                _gl.DisableVertexAttribArray(FirstExtra + i);
        if (!list.HasExtras)
            return;
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _extras);
        _gl.BufferData(BufferTargetARB.ArrayBuffer, list.Extras, BufferUsageARB.StreamDraw);
    }

    public void Dispose()
    {
        _gl.DeleteVertexArray(_array);
        _gl.DeleteBuffer(_vertices);
        _gl.DeleteBuffer(_extras);
        _gl.DeleteBuffer(_indices);
    }

    /// <summary>
    /// OpenGL ties the attribute to the array buffer bound at this moment, so the right buffer must
    /// be bound first.
    /// </summary>
    private void Attribute(uint index, int count, int offset, int size) =>
        _gl.VertexAttribPointer(index, count, VertexAttribPointerType.Float, false, (uint)size, (void*)offset);
}
