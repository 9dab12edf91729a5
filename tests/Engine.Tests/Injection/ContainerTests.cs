/*
 * Checks the container's rules for bindings, lifetimes, ids, child containers, error messages,
 * start and end. A test binds types, then asks through Resolve, Create or Inject, and compares the
 * objects or the message it gets. The small private classes at the end are the things bound: some
 * receive what they need through their constructor, others through members marked Inject, and some
 * record in a shared list when they are started or disposed.
 */
using HoardQuest.Engine.Injection;

namespace HoardQuest.Engine.Tests.Injection;

public sealed class ContainerTests : IDisposable
{
    private readonly Container _container = new();

    private interface IPurse
    {
        int Coins { get; }
    }

    private interface IShop;

    public void Dispose() => _container.Dispose();

    [Fact]
    public void A_single_object_is_made_when_first_asked_for_and_kept_while_a_transient_is_new_each_time()
    {
        int made = 0;
        _container.Bind<IPurse>().FromFactory(_ => new Purse(++made));
        _container.Bind<Shop>().AsTransient();

        // Binding alone must not run the factory; the counter would show it.
        Assert.Equal(0, made);
        Assert.Same(_container.Resolve<IPurse>(), _container.Resolve<IPurse>());
        Assert.NotSame(_container.Resolve<Shop>(), _container.Resolve<Shop>());
    }

    [Fact]
    public void Interfaces_of_one_binding_lead_to_the_same_object()
    {
        _container.Bind<Shop>().WithInterfaces();
        _container.Bind<Purse>().FromInstance(new Purse(5)).WithInterfaces();

        // Without AsTransient a binding keeps one object, and WithInterfaces makes it answer to
        // the interfaces as well.
        Assert.Same(_container.Resolve<Shop>(), _container.Resolve<IShop>());
        Assert.Equal(5, _container.Resolve<IPurse>().Coins);
        // Shop implements IDisposable too, but WithInterfaces leaves that one out.
        Assert.False(_container.IsBound<IDisposable>());
    }

    [Fact]
    public void After_rebinding_new_requests_live_values_and_repeated_injection_see_the_new_model()
    {
        _container.Bind<IPurse>().FromInstance(new Purse(1));
        var counter = _container.Create<CoinCounter>();
        Assert.Equal((1, 1, 1), (counter.Purse.Coins, counter.Live.Value.Coins, counter.Lazy.Value.Coins));

        _container.Rebind<IPurse>(new Purse(2));

        Assert.Equal(2, _container.Resolve<IPurse>().Coins);
        // The plain property keeps what was injected, Live asks the container at each access, and
        // Lazy keeps its first answer. Lazy was read before the rebinding, so it stays at 1.
        Assert.Equal((1, 2, 1), (counter.Purse.Coins, counter.Live.Value.Coins, counter.Lazy.Value.Coins));
        _container.Inject(counter);
        // Injecting again replaces the property and calls Construct a second time.
        Assert.Equal((2, 2), (counter.Purse.Coins, counter.Constructed));
    }

    [Fact]
    public void A_lazy_value_asked_for_too_early_is_there_once_it_is_bound()
    {
        // The purse with an id doesn't answer a request without one, so the first access still
        // fails.
        _container.Bind<IPurse>().FromInstance(new Purse(1)).WithId("spare");
        var late = _container.Create<LateCounter>();
        Assert.Contains("LateCounter._purse", Assert.Throws<InjectionException>(() => late.Coins).Message);

        _container.Bind<IPurse>().FromInstance(new Purse(7));

        // The same Lazy must try again; a failure that it remembered would be thrown here once
        // more.
        Assert.Equal(7, late.Coins);
    }

    [Fact]
    public void A_scene_finds_what_the_application_has_and_may_replace_it_for_itself()
    {
        var scene = _container.CreateChild("Campaign");
        // Bound after the child was created, and found all the same, because the parent is asked
        // at the time of the request.
        _container.Bind<IPurse>().FromInstance(new Purse(1));
        Assert.Equal(1, scene.Resolve<IPurse>().Coins);

        scene.Rebind<IPurse>(new Purse(2));
        Assert.Equal((1, 2), (_container.Resolve<IPurse>().Coins, scene.Resolve<IPurse>().Coins));

        // Removes only the scene's own binding, so the application's is visible again.
        scene.Unbind<IPurse>();
        Assert.Equal(1, scene.Resolve<IPurse>().Coins);
        Assert.Same(scene, scene.Resolve<Container>());
    }

    [Fact]
    public void Objects_with_an_id_are_found_by_it_alone()
    {
        _container.Bind<IPurse>().FromInstance(new Purse(1)).WithId("left");
        _container.Bind<IPurse>().FromInstance(new Purse(2)).WithId("right");

        // A request without an id doesn't fall back on bindings that have one.
        Assert.False(_container.TryResolve<IPurse>(out _));
        Assert.Equal(2, _container.Resolve<IPurse>("right").Coins);
        Assert.Equal(1, _container.Create<LeftPocket>().Purse.Coins);

        _container.Unbind<IPurse>("left");
        Assert.Throws<InjectionException>(() => _container.Resolve<IPurse>("left"));
        Assert.Equal(2, _container.Resolve<IPurse>("right").Coins);
    }

    [Fact]
    public void Removing_one_interface_leaves_the_others()
    {
        _container.Bind<Shop>().WithInterfaces();
        _container.Unbind<IShop>();

        Assert.False(_container.IsBound<IShop>());
        Assert.True(_container.IsBound<Shop>());
    }

    [Fact]
    public void A_missing_binding_names_the_chain_of_those_who_asked_and_the_container()
    {
        _container.Bind<IShop>().To<GuardedShop>();
        var scene = _container.CreateChild("MainScene");

        var error = Assert.Throws<InjectionException>(() => scene.Inject(new ShopWindow()));

        // The request began in the scene, but the message names the application, where GuardedShop
        // is bound and its purse was looked for. The chain shows fields as Type._field and
        // constructor parameters as Type(parameter).
        Assert.Equal(
            "IPurse is not bound in container 'application'. Asked for by ShopWindow._shop > GuardedShop(purse).",
            error.Message);
    }

    [Fact]
    public void A_circle_is_named_and_does_not_spoil_later_requests()
    {
        _container.Bind<Hen>();
        _container.Bind<Egg>();

        // Hen needs Egg through a field, and Egg needs Hen through its constructor.
        var error = Assert.Throws<InjectionException>(() => _container.Resolve<Hen>());
        Assert.StartsWith("Hen needs itself in container 'application'", error.Message);
        Assert.EndsWith("Asked for by Hen._egg > Egg(hen).", error.Message);

        // An Egg without a Hen breaks the circle. Hen can then be made only if the failed attempt
        // left no mark that it is still under construction.
        _container.Rebind(new Egg(null!));
        Assert.NotNull(_container.Resolve<Hen>());
    }

    [Fact]
    public void Two_bindings_for_one_request_are_refused_instead_of_guessed()
    {
        _container.Bind<IPurse>().FromInstance(new Purse(1));
        // The second binding is accepted, and only the request fails.
        _container.Bind<IPurse>().FromInstance(new Purse(2));

        Assert.Contains("more than once", Assert.Throws<InjectionException>(() => _container.Resolve<IPurse>()).Message);
    }

    [Fact]
    public void Services_start_once_in_order_of_binding_with_those_that_a_start_binds()
    {
        List<string> started = [];
        var shared = new Starter("shared", started);
        _container.Bind<Starter>().FromFactory(_ => new Starter("first", started)).WithId("1");
        _container.Bind<Starter>().FromInstance(shared).WithId("2");
        _container.Bind<IInitializable>().FromInstance(shared);
        // Binds another service while Initialize is running, which must be started in the same
        // call.
        _container.Bind<Starter>().WithId("3").FromInstance(
            new Starter("binder", started, () => _container.Bind<Starter>().FromInstance(new Starter("late", started))));

        _container.Initialize();
        _container.Initialize();

        // "shared" is bound under two types but starts once, and the second Initialize starts
        // nothing.
        Assert.Equal(["first", "shared", "binder", "late"], started);
    }

    [Fact]
    public void The_end_disposes_scenes_first_then_what_was_made_latest_first_and_nothing_that_was_handed_in()
    {
        List<string> ended = [];
        Resource Make(string name) => new(name, ended);
        var scene = _container.CreateChild("MainScene");
        _container.Bind<Resource>().FromFactory(_ => Make("early")).WithId("early");
        _container.Bind<Resource>().FromFactory(_ => Make("late")).WithId("late");
        _container.Bind<Resource>().FromInstance(Make("handed in")).WithId("given");
        _container.Bind<Resource>().FromFactory(_ => Make("never asked for")).WithId("unused");
        // The scene hands out an object that the application made. It must be disposed once, by
        // the application, and not already with the scene.
        scene.Bind<IDisposable>().FromFactory(c => c.Resolve<Resource>("early"));
        scene.Bind<Resource>().FromFactory(_ => Make("broken"));
        _container.Resolve<Resource>("early");
        _container.Resolve<Resource>("late");
        _container.Resolve<Resource>("given");
        scene.Resolve<IDisposable>();
        scene.Resolve<Resource>();

        // The scene's resource throws, yet the others are still disposed before the failure is
        // reported.
        Assert.Throws<AggregateException>(_container.Dispose);
        _container.Dispose();

        // The scene ends first with "broken", then "late" goes before "early", which was made
        // before it. The object handed in and the one never asked for are missing, and the second
        // Dispose has added nothing.
        Assert.Equal(["broken", "late", "early"], ended);
        // The scene was closed together with its parent.
        Assert.Throws<ObjectDisposedException>(() => scene.Bind<IPurse>());
    }

    private sealed record Purse(int Coins) : IPurse;

    private sealed class Shop : IShop, IDisposable
    {
        public void Dispose()
        {
        }
    }

    private sealed class GuardedShop(IPurse purse) : IShop
    {
        public IPurse Purse => purse;
    }

    private sealed class ShopWindow
    {
        [Inject] private readonly IShop _shop = null!;

        public IShop Shop => _shop;
    }

    private sealed class CoinCounter
    {
        [Inject] public IPurse Purse { get; } = null!;

        [Inject] public Live<IPurse> Live { get; private set; } = null!;

        [Inject] public Lazy<IPurse> Lazy { get; private set; } = null!;

        public int Constructed { get; private set; }

        /// <summary>
        /// Private and called by nobody here: the container finds it and runs it when it injects
        /// the object.
        /// </summary>
        private void Construct() => Constructed++;
    }

    private sealed class LateCounter
    {
        [Inject] private readonly Lazy<IPurse> _purse = null!;

        public int Coins => _purse.Value.Coins;
    }

    private sealed class LeftPocket([Inject("left")] IPurse purse)
    {
        public IPurse Purse => purse;
    }

    private sealed class Hen
    {
        [Inject] private readonly Egg _egg = null!;

        public Egg Egg => _egg;
    }

    private sealed class Egg(Hen hen)
    {
        public Hen Hen => hen;
    }

    /// <summary>
    /// The optional action runs during the start, so that a test can change bindings at that
    /// moment.
    /// </summary>
    private sealed class Starter(string name, List<string> started, Action? start = null) : IInitializable
    {
        public void Initialize()
        {
            started.Add(name);
            start?.Invoke();
        }
    }

    private sealed class Resource(string name, List<string> ended) : IDisposable
    {
        public void Dispose()
        {
            // Noted before the exception, so that the failed attempt appears in the list too.
            ended.Add(name);
            if (name == "broken")
            {
                throw new InvalidOperationException(name);
            }
        }
    }
}
