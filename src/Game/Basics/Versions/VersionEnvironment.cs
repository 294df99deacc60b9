public enum VersionEnvironment { Master, Stage, Dev }
