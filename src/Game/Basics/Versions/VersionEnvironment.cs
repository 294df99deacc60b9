/*
 * Names the environments that Version parses from the build's stamp, with Dev as its fallback.
 */
namespace Lumora;

public enum VersionEnvironment { Master, Stage, Dev }
