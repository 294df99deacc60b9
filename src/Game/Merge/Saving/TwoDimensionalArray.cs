/*
 * Keeps a grid in one flat array for Protobuf and JSON, with each cell at index column + row *
 * Width.
 */
using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>A rectangle of values, saved row after row.</summary>
[ProtoContract]
public sealed class TwoDimensionalArray<T>
{
    [ProtoMember(1)] public T[]? Array;
    [ProtoMember(2)] public int Width;

    [JsonIgnore] public int Length => Array?.Length ?? 0;

    public T this[int column, int row]
    {
        get => Array![column + row * Width];
        set => Array![column + row * Width] = value;
    }

    /// <summary>
    /// With Width 5 and Length 12, (1, 2) is index 11 and inside, while (2, 2) is index 12 and
    /// outside.
    /// </summary>
    public bool Contains(int column, int row) => column >= 0 && column < Width && row >= 0 && column + row * Width < Length;
}
