/*
 * Tests whether a type implements an interface; a null type gives false.
 */
using Velmoran.UI;

namespace Velmoran;

public static class TypeExtensions
{
    public static bool ImplementsInterface(this Type? target, Type interfaceType) => target?.GetInterfaces().Contains(interfaceType) ?? false;
}
