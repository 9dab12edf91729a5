/*
 * Checks how a Container fills objects: which members and Construct methods it serves, in what
 * order, and where each value comes from. The constructor binds a string and a Version in a
 * container that the tests share only by field, since xUnit makes a new instance for each test and
 * disposes it afterwards. Small private classes at the end record what reached them, and the tests
 * compare that record after Inject, for an object that exists, or Create, which also picks the
 * constructor.
 */
using HoardQuest.Engine.Injection;

namespace HoardQuest.Engine.Tests.Injection;

public sealed class InjectTests : IDisposable
{
    private readonly Container _container = new();

    public InjectTests()
    {
        // Only string and Version are bound. The tests below count on char, int, Uri, double and
        // long having no binding yet.
        _container.Bind<string>().FromInstance("bound");
        _container.Bind<Version>().FromInstance(new Version(1, 2));
    }

    public void Dispose() => _container.Dispose();

    [Fact]
    public void Members_come_before_Construct_and_the_base_class_before_its_heirs()
    {
        var screen = new SlotScreen();

        _container.Inject(screen);

        // "bound" in the first entry shows that _name was filled before Construct read it. The
        // private Construct of the base class and the one of the heir have different parameters,
        // and both run, base first.
        Assert.Equal(["chunk bound 1.2", "slot bound 1.2"], screen.Calls);
    }

    [Fact]
    public void An_overridden_Construct_runs_once()
    {
        var screen = new FreeSlotScreen();

        _container.Inject(screen);

        // The override calls its base itself, so one call gives "slot" and "free" once each.
        // Calling Construct for both classes would log the pair twice.
        Assert.Equal(["chunk bound 1.2", "slot bound 1.2", "free"], screen.Calls);
    }

    [Fact]
    public void Arguments_of_the_caller_win_over_bindings_and_go_to_constructor_members_and_Construct()
    {
        var page = _container.Create<Page>(7, "given", 'x');

        // 7 goes to the constructor, 'x' to Construct, and "given" beats the bound "bound" for
        // Title. Version was not passed, so it comes from its binding.
        Assert.Equal((7, "given", 'x', new Version(1, 2)), (page.Step, page.Title, page.Mark, page.Version));
    }

    [Fact]
    public void An_argument_that_nobody_takes_is_reported() =>
        Assert.Contains("Uri", Assert.Throws<InjectionException>(() => _container.Create<Page>(7, 'x', new Uri("game:shop"))).Message);

    [Fact]
    public void What_is_optional_keeps_its_value_until_it_is_bound()
    {
        var page = _container.Create<Page>(7, 'x');
        Assert.Equal((3.5, 9L), (page.Speed, page.Limit));

        _container.Bind<double>().FromInstance(1.5);
        _container.Bind<long>().FromInstance(4);
        // The char must be passed again because it has no binding. The 7 is left out, as Inject
        // calls no constructor.
        _container.Inject(page, 'x');

        Assert.Equal((1.5, 4L), (page.Speed, page.Limit));
    }

    [Fact]
    public void The_longest_constructor_that_can_be_served_is_called()
    {
        // Without a Uri the constructor with two parameters cannot be served, so the one that
        // needs only the bound string is taken.
        Assert.Equal("short", _container.Create<Choice>().Called);
        Assert.Equal("long", _container.Create<Choice>(new Uri("game:shop")).Called);
    }

    [Fact]
    public void An_error_inside_Construct_or_a_constructor_arrives_as_it_was_thrown()
    {
        // With false the constructor passes and Construct throws; with true the constructor throws
        // first. Assert.Throws wants the exact type, so an exception wrapped by reflection would
        // fail here.
        Assert.Throws<NotSupportedException>(() => _container.Create<Failing>(false));
        Assert.Throws<InvalidOperationException>(() => _container.Create<Failing>(true));
    }

    [Fact]
    public void Injecting_an_object_that_asks_for_nothing_allocates_nothing()
    {
        object[] plain = new object[] { new Uri("game:shop"), new Version(1, 0) };
        // A first round outside the measurement takes the costs that arise only once per type.
        Inject(plain, 10);
        long before = GC.GetAllocatedBytesForCurrentThread();

        Inject(plain, 1000);

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private void Inject(object[] targets, int times)
    {
        for (int i = 0; i < times; i++)
        {
            foreach (object target in targets)
            {
                _container.Inject(target);
            }
        }
    }

    private class ChunkScreen
    {
        [Inject] private readonly string _name = null!;

        public List<string> Calls { get; } = [];

        private void Construct(Version version) => Calls.Add($"chunk {_name} {version}");
    }

    private class SlotScreen : ChunkScreen
    {
        [Inject] private readonly Version _version = null!;

        protected virtual void Construct(string name) => Calls.Add($"slot {name} {_version}");
    }

    private sealed class FreeSlotScreen : SlotScreen
    {
        protected override void Construct(string name)
        {
            base.Construct(name);
            Calls.Add("free");
        }
    }

    private sealed class Page(int step)
    {
        [Inject] public string Title { get; private set; } = null!;

        [Inject(Optional = true)] public double Speed { get; private set; } = 3.5;

        public int Step => step;

        public char Mark { get; private set; }

        public long Limit { get; private set; }

        public Version? Version { get; private set; }

        private void Construct(char mark, Version version, long limit = 9) => (Mark, Version, Limit) = (mark, version, limit);
    }

    private sealed class Choice
    {
        public Choice(string name) => Called = name.Length > 0 ? "short" : "";

        public Choice(string name, Uri address) => Called = name.Length > 0 && address is not null ? "long" : "";

        public string Called { get; }
    }

    private sealed class Failing
    {
        public Failing(bool atOnce)
        {
            if (atOnce)
            {
                throw new InvalidOperationException();
            }
        }

        private void Construct() => throw new NotSupportedException();
    }
}
