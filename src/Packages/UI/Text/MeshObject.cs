/*
 * Keeps a child scene object together with its mesh filter and renderer: the constructor makes it,
 * Show hands it a mesh, material and place, and Destroy ends it.
 */
using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>An object below a text that draws one mesh, such as its shadow.</summary>
public sealed class MeshObject
{
    [Stored] private SceneObject? _sceneObject;
    [Stored] private MeshFilter? _meshFilter;
    [Stored] private MeshRenderer? _meshRenderer;

    private MeshObject() { }

    public MeshObject(SceneObject parent, string name)
    {
        _sceneObject = new(name, parent);
        _meshRenderer = _sceneObject.Add<MeshRenderer>();
        // The filter is fetched, not added, so the renderer that brings it along must come first.
        _meshFilter = _sceneObject.Get<MeshFilter>();
    }

    public SceneObject? SceneObject => _sceneObject;
    public MeshRenderer MeshRenderer => _meshRenderer!;

    public void Show(Mesh mesh, Material? material, Vector3 place)
    {
        _meshFilter!.Mesh = mesh;
        _meshRenderer!.SharedMaterial = material;
        _sceneObject!.Transform.LocalPosition = place;
    }

    public void Destroy()
    {
        // Only the object goes. The mesh stays, because several outline copies share one.
        if (_sceneObject != null)
            _sceneObject.Destroy();
    }
}
