/*
 * Looks for an interface among a type's own; null gives false.
 */
namespace System;

public static class TypeExtensions
{
    public static bool ImplementsInterface(this Type? target, Type interfaceType) => target?.GetInterfaces().Contains(interfaceType) ?? false;
}
