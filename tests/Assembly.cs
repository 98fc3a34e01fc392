// The engine keeps class-wide state, so tests of one project run one after the other.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
