using Engine;

namespace Velmoran.AssetManagement;

/// <summary>What the background queue is downloading, and how far it is.</summary>
public sealed class Progress(ResourceLocation resourceLocation) : IProgress<float>
{
    private readonly ResourceLocation _resourceLocation = resourceLocation;

    public string Key => _resourceLocation.PrimaryKey;
    public float Value { get; set; }

    public void Report(float value) => Value = value;
}
